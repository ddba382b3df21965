#include "content/sky/Roadside.h"

#include "content/bake/Recipe.h"
#include "engine/render/Material.h"

namespace content {
namespace {

std::vector<Decals> AddDecals(Baking& baking) {
    const std::pair<Decals, const char*> rows[] = {
        {{.defaultMaterial = "Decals/Asphalt"}, "Mobile/DiffuseCustom"},
        {{.defaultMaterial = "Decals/Marking", .cutout = true}, "RoadCutOut"},
        {{.defaultMaterial = "Decals/Paving", .bumpSpecular = true}, "Lit"},
        {{.defaultMaterial = "Decals/Verge", .grass = true}, "SuperFastGrass/LevelsY"}};

    std::vector<Decals> table;
    for (const auto& [decals, shader] : rows) {
        baking.Add(decals.defaultMaterial, MaterialData{decals.defaultMaterial, shader});
        table.push_back(decals);
    }
    return table;
}

std::vector<std::string> AddBarriers(Baking& baking, Color emission) {
    constexpr std::pair<const char*, uint32_t> rows[] = {
        {"Barriers/Steel", 0xB4B9BE}, {"Barriers/Concrete", 0xC9C5BA}, {"Barriers/Warning", 0xD8402C}};

    std::vector<std::string> keys;
    for (const auto& [key, color] : rows) {
        MaterialData material{.name = key, .shader = "RoadCutOut", .emission = true};
        baking.Add(key, material.Set("_Color", Color::Hex(color)).Set("_EmissionColor", emission));
        keys.emplace_back(key);
    }
    return keys;
}

}  // namespace

void AddRoadside(Baking& baking) {
    Roadside roadside;
    roadside.decalForWeather = AddDecals(baking);
    roadside.barrierEmissionColor = Color::Hex(0x4A4436);
    roadside.barrierNoEmissionColor = Color::Hex(0x000000);
    roadside.barrierMat = AddBarriers(baking, roadside.barrierNoEmissionColor);
    baking.Add(Roadside::key, roadside);
}

}  // namespace content
