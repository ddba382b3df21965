#include "content/world/voices/LandVoices.h"

#include "content/bake/Recipe.h"
#include "content/world/models/Prop.h"
#include "content/world/plan/country/Flora.h"

namespace content::world {
namespace {

constexpr std::string_view WithFans[] = {
    "flat dock hall", "gabled dock hall", "sawtooth dock hall", "barrel dock hall", "factory",
    "mill",           "machine barn",     "filling station",    "market",           "motel",
    "police station", "mixing plant"};
constexpr float PoleHeight = 8, FanHeight = 4, CrownHeight = 5;

/// The largest thing that one can stand under, or nothing.
std::optional<float> RoofOf(const Prop& prop) {
    constexpr float Smallest = 4, Lowest = 2.5f;
    std::optional<float> roof;
    for (const auto& [foot, size] : prop.solids)
        if (std::min(size.x, size.z) >= Smallest && size.y >= Lowest)
            roof = std::max(roof.value_or(0), foot.y + size.y);
    return roof;
}

void BakeVoices(Baking& baking) {
    LandVoices voices;
    const auto give = [&](std::string_view prop, const char* voice, float height) {
        voices.things.push_back({int(&PropNamed(prop) - AllProps().data()), voice, height});
    };
    give("flag", "flag", PoleHeight);
    for (std::string_view prop : WithFans) give(prop, "fan", FanHeight);
    for (const PropRecipe& recipe : AllProps())
        if (const auto roof = RoofOf(recipe.At(Detail::Far))) give(recipe.name, "roof", *roof);
    std::ranges::stable_sort(voices.things, {}, &LandVoice::model);
    for (int tree = 0; tree < int(Tree::SnowyFir); ++tree)
        if (HasTrunk(Tree(tree))) voices.plants.push_back({tree, "tree", CrownHeight});
    baking.Add(VoicesKey, voices);
}

RECIPE({.pack = "world-voices", .sources = {"content/world/voices", "content/world/models"}, .bake = BakeVoices});

}  // namespace
}  // namespace content::world
