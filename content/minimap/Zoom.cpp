// How large the things on the map are drawn by the height of its camera. From high above they take less of the screen,
// so that they don't cover each other, and the villages' names shrink away.
#include "content/bake/Recipe.h"
#include "content/minimap/MapValues.h"

namespace content::minimap {
namespace {

void BakeZoom(Baking& baking) {
    constexpr float Road = panel::minimapCameraPosY, Yard = panel::minimapCameraPosYInYards, Nearer = Yard / Road,
                    City = panel::zoomMultiplierCityNameMinimap, Village = panel::zoomMultiplierVillageNameMinimap;
    const std::pair<const char*, Curve> curves[] = {
        // The width of an icon; that of the player's pointer over 1.6; twice the height of a label's letters.
        {"map/_animationCurve",
         {{{Yard, 0.25f * Nearer}, {Road, 0.25f}, {20, 1}, {90, 3.6f}, {250, 8}, {600, 14}, {1400, 26}}}},
        {"map/_animationCurvePlayer",
         {{{Yard, 0.156f * Nearer}, {Road, 0.156f}, {20, 0.8f}, {90, 3}, {250, 7.5f}, {600, 15}, {1400, 30}}}},
        {"map/_animationCurveCityName",
         {{{Yard, City * Nearer}, {Road, City}, {20, 1}, {90, 3.4f}, {250, 8.4f}, {600, 17}, {1400, 30}}}},
        {"map/_animationCurveVillageCityName",
         {{{Yard, Village * Nearer}, {Road, Village}, {20, 0.8f}, {62, 2.1f, true}, {72, 0, true}}}},
        // The game takes it as the line's width and as its multiplier, so it is the root of the width.
        {"map/_curveLineRenderer",
         {{{Yard, 0.22f}, {Road, 0.38f}, {20, 0.6f}, {90, 1.15f}, {250, 1.8f}, {600, 2.6f}, {1400, 3.7f}}}}};
    for (const auto& [key, curve] : curves) baking.Add(key, CurveAsset{curve});
}

RECIPE({.pack = "minimap-zoom",
        .sources = {"content/minimap/Zoom.cpp", "content/minimap/MapValues.h"},
        .bake = BakeZoom});

}  // namespace
}  // namespace content::minimap
