// The small tables that the game's core reads before any scene of the map is there.

#include "content/bake/Recipe.h"
#include "content/world/map/WorldMap.h"
#include "game/records/CityPoints.h"
#include "game/records/SerializeVector3Helper.h"

namespace content {
namespace {

using namespace records;
using SerializeVector3Helper::ToSerializeVector3;

/// So many metres right of a lot's middle and towards its street, looking at the street.
Shared<SpawnPointReference> PointOn(const world::LotRow& lot, float right, float ahead) {
    const Vec3 turn(0, lot.facing, 0);
    return New<SpawnPointReference>(ToSerializeVector3(lot.position + Euler(turn) * Vec3(right, 0, ahead)),
                                    ToSerializeVector3(turn));
}

CityPoints PointsOf(const world::Place& city, const world::LotRow& depot) {
    return {
        .cityType = static_cast<CityType>(city.number),
        .mapPart = {city.cell.row, city.cell.column},
        .start = {.characterLastPoint = PointOn(depot, -27, 18),
                  .truckLastPoint = PointOn(depot, -22, 18),
                  .trailerLastPoint = PointOn(depot, -22, 12)},
        .firstJobTruck = *PointOn(depot, -55, 28),
    };
}

void BakeCore(Baking& baking) {
    const world::WorldMap& map = world::TheMap();
    std::vector<CityPoints> cities;
    for (const world::LotRow& lot : map.lots) {
        if (lot.kind == "depot") cities.push_back(PointsOf(*map.FindPlace(lot.place), lot));
    }
    baking.Add("world/cities", Data{ToJson(cities)});
    baking.Add("names", Data{baking.ReadSource("content/core/names.json")});
}

}  // namespace

RECIPE({.pack = "core",
        .sources = {"content/core", "content/world/map", "game/records/CityPoints.h"},
        .bake = BakeCore});

}  // namespace content
