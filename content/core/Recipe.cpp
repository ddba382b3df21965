// The small tables that the game's core reads before any scene of the map is there.

#include "content/bake/Recipe.h"
#include "content/world/plan/lots/Points.h"
#include "game/records/CityPoints.h"
#include "game/records/SerializeVector3Helper.h"

namespace content {
namespace {

using namespace records;
using SerializeVector3Helper::ToSerializeVector3;

CityPoints PointsOf(const world::PlacePoints& city) {
    const auto first = [&city](const char* list) {
        const world::PlacePoint& point = city.lists.at(list).front();
        return New<SpawnPointReference>(ToSerializeVector3(point.position), ToSerializeVector3(Vec3(0, point.yaw, 0)));
    };
    return {
        .cityType = static_cast<CityType>(world::TheMap().FindPlace(city.id)->number),
        .mapPart = {city.cellX, city.cellY},
        .start = {.characterLastPoint = first("characterSpawnPointList"),
                  .truckLastPoint = first("truckSpawnPointList"),
                  .trailerLastPoint = first("trailerSpawnPointList")},
        .firstJobTruck = *first("tutorialTruckSpawnPointList"),
    };
}

void BakeCore(Baking& baking) {
    std::vector<CityPoints> cities;
    for (const world::CellRow& row : world::TheMap().cells) {
        if (row.region.empty()) continue;
        for (const world::PlacePoints& place : world::PointsOf(world::PlanRoadsAndLots(world::TheMap(), row.cell)))
            if (place.kind == "city") cities.push_back(PointsOf(place));
    }
    baking.Add("world/cities", Data{ToJson(cities)});
    baking.Add("names", Data{baking.ReadSource("content/core/names.json")});
}

}  // namespace

RECIPE({.pack = "core",
        .sources = {"content/core", "content/world/map", "content/world/plan", "game/records/CityPoints.h"},
        .bake = BakeCore});

}  // namespace content
