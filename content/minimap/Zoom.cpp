// How large the things on the map are drawn, in its units, by the height of its camera. From high above they take less
// of the screen, so that they don't cover each other, and the villages' names shrink away.
#include "content/bake/Recipe.h"

namespace content::minimap {
namespace {

void BakeZoom(Baking& baking) {
    const std::pair<const char*, Curve> curves[] = {
        {"map/_animationCurve", {{{2.3f, 0.2f}, {20, 1.2f}, {90, 3.6f}, {250, 6}, {1200, 14}}}},
        {"map/_animationCurvePlayer", {{{2.3f, 0.2f}, {20, 1.3f}, {90, 4.4f}, {250, 9}, {1200, 30}}}},
        {"map/_animationCurveCityName", {{{2.3f, 0.3f}, {20, 1.8f}, {90, 5.5f}, {250, 10}, {1200, 26}}}},
        {"map/_animationCurveVillageCityName", {{{2.3f, 0.22f}, {20, 1.3f}, {90, 3.6f, true}, {160, 0, true}}}},
        {"map/_curveLineRenderer", {{{2.3f, 0.05f}, {20, 0.22f}, {90, 0.7f}, {250, 1.4f}, {1200, 4.5f}}}}};
    for (const auto& [key, curve] : curves) baking.Add(key, CurveAsset{curve});
}

RECIPE({.pack = "minimap-zoom", .sources = {"content/minimap/Zoom.cpp"}, .bake = BakeZoom});

}  // namespace
}  // namespace content::minimap
