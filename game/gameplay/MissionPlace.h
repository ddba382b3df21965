// The places between which a mission leads.
#pragma once

#include "game/world/PlaceReferences.h"
#include "records/player/MissionOffers.h"

namespace game {

/// A city, a village or a station of a special road. All is empty where there is none.
struct MissionPlace {
    std::string id;  // also the key of its name
    std::optional<SerializeVector2Int> cell;
    const MissionPoints* points = nullptr;
    const CityMissionReference* city = nullptr;
    int station = 0;  // which point of each list
};

MissionPlace PlaceOf(CityType city);
MissionPlace PlaceOf(VillageType village);
MissionPlace PlaceOf(SpecialRoadType road, StationType station);

/// Where the trailer is fetched; a free drive begins there.
MissionPlace SourceOf(const MissionData& mission);
MissionPlace TargetOf(const MissionData& mission);

/// The player's truck stands in the depot of that city, or stood there at the end of the last drive: nobody should pay
/// to be brought there.
bool IsInYardOf(CityType city);

/// Which point of a special road's lists belongs to a station.
int StationIndex(StationType station);

}  // namespace game
