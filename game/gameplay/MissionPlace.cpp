#include "game/gameplay/MissionPlace.h"

#include "game/gameplay/MissionManager.h"
#include "game/world/MapLoadingManager.h"

namespace game {
namespace {

MissionPlace Known(auto place, auto find) {
    if (!int(place)) return {};
    const MissionManager* missions = MissionManager::Instance.Get();
    const MapLoadingManager* map = MapLoadingManager::Instance.Get();
    return {.id = NameOf(place),
            .cell = map ? map->CellOf(place) : std::nullopt,
            .points = missions ? (missions->*find)(place) : nullptr};
}

}  // namespace

int StationIndex(StationType station) {
    return station >= StationType::Easy && station <= StationType::Impossible ? int(station) - 1 : 0;
}

MissionPlace PlaceOf(CityType city) {
    MissionPlace place = Known(city, &MissionManager::FindCity);
    place.city = static_cast<const CityMissionReference*>(place.points);
    return place;
}

MissionPlace PlaceOf(VillageType village) { return Known(village, &MissionManager::FindVillage); }

MissionPlace PlaceOf(SpecialRoadType road, StationType station) {
    MissionPlace place = Known(road, &MissionManager::FindSpecialRoad);
    place.station = StationIndex(station);
    return place;
}

// A record may still name places of an earlier mission: only those count that its kind of route has.
MissionPlace SourceOf(const MissionData& mission) {
    switch (mission.FromTargetType) {
        case FromTargetType::None: return {};
        case FromTargetType::VillageToCity: return PlaceOf(mission.FromVillage);
        case FromTargetType::Special: return PlaceOf(mission.SpecialRoadType, mission.FromStationType);
        default: return PlaceOf(mission.FromCity);
    }
}

MissionPlace TargetOf(const MissionData& mission) {
    switch (mission.FromTargetType) {
        case FromTargetType::None:
        case FromTargetType::FreeDrive: return {};
        case FromTargetType::CityToVillage: return PlaceOf(mission.TargetVillage);
        case FromTargetType::Special: return PlaceOf(mission.SpecialRoadType, mission.TargetStationType);
        default: return PlaceOf(mission.TargetCity);
    }
}

}  // namespace game
