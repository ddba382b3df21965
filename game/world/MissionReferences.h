// The points of a place at which missions begin and end. The first of each list is the standard one.
#pragma once

#include "engine/object/Object.h"
#include "game/records/CityPoints.h"

namespace game {

using PointList = std::vector<Ref<Object>>;

struct MissionPoints {
    PointList characterSpawnPointList, truckSpawnPointList, trailerSpawnPointList;
    PointList trailerTriggerDropPointList;
    PointList trailerDropPointList;        // parking is skipped
    PointList trailerMediumDropPointList;  // perpendicular parking
    PointList trailerHardDropPointList;    // reverse parking
    FIELDS(MissionPoints, characterSpawnPointList, truckSpawnPointList, trailerSpawnPointList,
           trailerTriggerDropPointList, trailerDropPointList, trailerMediumDropPointList, trailerHardDropPointList)
};

struct CityMissionReference : MissionPoints {
    CityType cityType = CityType::None;
    PointList tutorialTruckSpawnPointList, tutorialDropPointList;
    MORE_FIELDS(CityMissionReference, MissionPoints, cityType, tutorialTruckSpawnPointList, tutorialDropPointList)
};

struct VillageMissionReference : MissionPoints {
    VillageType villageType = VillageType::None;
    PointList tutorialDropPointList;
    MORE_FIELDS(VillageMissionReference, MissionPoints, villageType, tutorialDropPointList)
};

struct SpecialMissionReference : MissionPoints {
    SpecialRoadType roadType = SpecialRoadType::None;
    MORE_FIELDS(SpecialMissionReference, MissionPoints, roadType)
};

/// From the baked map; empty without it.
std::vector<CityPoints> LoadCityPoints();

/// Both take the first point of each list, and give null if a list is empty.
namespace MissionReferanceHelper {

Shared<SpawnPointData> GetSpawnPointData(const CityMissionReference& city);
/// With the driver six metres behind the truck and six to its left.
Shared<SpawnPointData> BesideTruck(const PointList& truckPoints, const PointList& trailerPoints);

}  // namespace MissionReferanceHelper

}  // namespace game
