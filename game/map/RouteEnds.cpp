#include "game/map/RouteEnds.h"

#include "game/gameplay/Destination.h"
#include "game/gameplay/MissionManager.h"
#include "game/map/MapLayout.h"
#include "game/records/MissionOffers.h"
#include "game/world/MapLoadingManager.h"

namespace game {
namespace {

using Use = RouteEnds::Use;

/// A city, a village or a station of a special road.
struct Place {
    std::string id;
    const MissionPoints* points = nullptr;
    std::optional<glm::ivec2> cell;
    const CityMissionReference* city = nullptr;
    int pointIndex = 0;
};

std::optional<glm::ivec2> CellOf(auto place) {
    const std::optional<SerializeVector2Int> cell = MapLoadingManager::Instance->CellOf(place);
    return cell ? std::optional(MapLayout::Cell(*cell)) : std::nullopt;
}

Place Describe(const CityMiniMapReference& city, const VillageMiniMapReference& village,
               const SpecialMiniMapReference& station) {
    const MissionManager& missions = *MissionManager::Instance;
    if (const SpecialRoadType road = station.roadType; road != SpecialRoadType::None)
        return {.id = Concat(NameOf(road)),
                .points = missions.FindSpecialRoad(road),
                .cell = CellOf(road),
                .pointIndex = StationIndex(station.stationType)};
    if (const VillageType type = village.villageType; type != VillageType::None)
        return {Concat(NameOf(type)), missions.FindVillage(type), CellOf(type)};
    if (city.cityType == CityType::None) return {};
    const CityMissionReference* points = missions.FindCity(city.cityType);
    return {Concat(NameOf(city.cityType)), points, CellOf(city.cityType), points};
}

Place StartOf(const RouteEnds& ends) {
    return Describe(ends.fromCityMiniMap, ends.fromVillageMiniMap, ends.fromSpecialMiniMap);
}

Place TargetOf(const RouteEnds& ends) {
    return Describe(ends.targetCityMiniMap, ends.targetVillageMiniMap, ends.targetSpecialMiniMap);
}

const PointList& PointsFor(const Place& place, Use use) {
    switch (use) {
        case Use::Driver: return place.points->characterSpawnPointList;
        case Use::Truck: return place.points->truckSpawnPointList;
        case Use::Trailer: return place.points->trailerSpawnPointList;
        case Use::Drop: return place.points->trailerDropPointList;
        case Use::QuickTruck:
            return place.city ? place.city->tutorialTruckSpawnPointList : PointsFor(place, Use::Truck);
        case Use::QuickDrop: return place.city ? place.city->tutorialDropPointList : PointsFor(place, Use::Drop);
    }
    return place.points->truckSpawnPointList;
}

std::optional<Vec3> OnRouteMesh(const Place& place, Use use) {
    if (!place.points || !place.cell) return std::nullopt;
    const PointList& points = PointsFor(place, use);
    if (place.pointIndex >= std::ssize(points)) return std::nullopt;
    return MapLayout::ToRouteMesh(*place.cell, points[size_t(place.pointIndex)]->Position());
}

}  // namespace

// A record may still name places of an earlier mission: only those count that its kind of route has.
RouteEnds::RouteEnds(const MissionData& mission) : fromTargetType(mission.FromTargetType) {
    using enum FromTargetType;
    if (fromTargetType == CityToCity || fromTargetType == CityToVillage) fromCityMiniMap.cityType = mission.FromCity;
    if (fromTargetType == CityToCity || fromTargetType == VillageToCity)
        targetCityMiniMap.cityType = mission.TargetCity;
    if (fromTargetType == VillageToCity) fromVillageMiniMap.villageType = mission.FromVillage;
    if (fromTargetType == CityToVillage) targetVillageMiniMap.villageType = mission.TargetVillage;
    if (fromTargetType != Special) return;
    fromSpecialMiniMap = {mission.SpecialRoadType, mission.FromStationType};
    targetSpecialMiniMap = {mission.SpecialRoadType, mission.TargetStationType};
}

std::optional<Vec3> RouteEnds::AtStart(Use use) const { return OnRouteMesh(StartOf(*this), use); }
std::optional<Vec3> RouteEnds::AtTarget(Use use) const { return OnRouteMesh(TargetOf(*this), use); }
std::optional<glm::ivec2> RouteEnds::StartCell() const { return StartOf(*this).cell; }
std::string RouteEnds::StartId() const { return StartOf(*this).id; }
std::string RouteEnds::TargetId() const { return TargetOf(*this).id; }

}  // namespace game
