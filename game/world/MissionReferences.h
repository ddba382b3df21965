// The points of a city at which drives begin.
#pragma once

#include "engine/object/Object.h"
#include "game/records/CityPoints.h"

namespace game {

using PointList = std::vector<Ref<Object>>;

struct CityMissionReference {
    CityType cityType = CityType::None;
    PointList characterSpawnPointList;
    PointList truckSpawnPointList;
    PointList trailerSpawnPointList;
    PointList tutorialTruckSpawnPointList;
    FIELDS(CityMissionReference, cityType, characterSpawnPointList, truckSpawnPointList, trailerSpawnPointList,
           tutorialTruckSpawnPointList)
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
