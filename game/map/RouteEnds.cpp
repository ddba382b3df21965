#include "game/map/RouteEnds.h"

#include "game/gameplay/MissionPlace.h"
#include "game/map/MapLayout.h"
#include "game/records/player/MissionOffers.h"

namespace game {
namespace {

using Use = RouteEnds::Use;

MissionPlace Describe(const CityMiniMapReference& city, const VillageMiniMapReference& village,
                      const SpecialMiniMapReference& station) {
    if (station.roadType != SpecialRoadType::None) return PlaceOf(station.roadType, station.stationType);
    return village.villageType != VillageType::None ? PlaceOf(village.villageType) : PlaceOf(city.cityType);
}

MissionPlace StartOf(const RouteEnds& ends) {
    return Describe(ends.fromCityMiniMap, ends.fromVillageMiniMap, ends.fromSpecialMiniMap);
}

MissionPlace TargetOf(const RouteEnds& ends) {
    return Describe(ends.targetCityMiniMap, ends.targetVillageMiniMap, ends.targetSpecialMiniMap);
}

const PointList& PointsFor(const MissionPlace& place, Use use) {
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

std::optional<Vec3> OnRouteMesh(const MissionPlace& place, Use use) {
    if (!place.points || !place.cell) return std::nullopt;
    const PointList& points = PointsFor(place, use);
    if (place.station >= std::ssize(points)) return std::nullopt;
    return MapLayout::ToRouteMesh(MapLayout::Cell(*place.cell), points[size_t(place.station)]->Position());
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
std::optional<glm::ivec2> RouteEnds::StartCell() const {
    const auto cell = StartOf(*this).cell;
    return cell ? std::optional(MapLayout::Cell(*cell)) : std::nullopt;
}
std::string RouteEnds::StartId() const { return StartOf(*this).id; }
std::string RouteEnds::TargetId() const { return TargetOf(*this).id; }

}  // namespace game
