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
    constexpr std::pair<const char*, uint32_t> Rows[] = {
        {world::BarrierKeys[0], 0xF4F6FF}, {world::BarrierKeys[1], 0xFFA524}, {world::BarrierKeys[2], 0xFF3A22}};

    std::vector<std::string> keys;
    for (const auto& [key, color] : Rows) {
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
    roadside.barrierEmissionColor = Color::Hex(0xE0DCD0);
    roadside.barrierNoEmissionColor = Color::Hex(0x000000);
    roadside.barrierMat = AddBarriers(baking, roadside.barrierNoEmissionColor);
    roadside.barrierMaterial = roadside.barrierMat[0];
    roadside.barrierMaterial2 = roadside.barrierMat[1];
    roadside.barrierMaterial3 = roadside.barrierMat[2];
    baking.Add(Roadside::key, roadside);
}

}  // namespace content
