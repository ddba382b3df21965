// Where driver, truck and trailer of a mission begin.
#pragma once

#include "game/world/PlaceReferences.h"

namespace game {

/// Both take the first point of each list, and give null if a list is empty.
namespace MissionReferanceHelper {

Shared<SpawnPointData> GetSpawnPointData(const CityMissionReference& city);
/// With the driver six metres behind the truck and six to its left.
Shared<SpawnPointData> BesideTruck(const PointList& truckPoints, const PointList& trailerPoints);

}  // namespace MissionReferanceHelper

}  // namespace game
