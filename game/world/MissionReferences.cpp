#include "game/world/MissionReferences.h"

#include "game/world/GroundPose.h"

namespace game {
namespace {

bool HasPoint(const PointList& points) { return !points.empty() && points.front(); }

}  // namespace

Shared<SpawnPointData> MissionReferanceHelper::BesideTruck(const PointList& truckPoints,
                                                           const PointList& trailerPoints) {
    if (!HasPoint(truckPoints) || !HasPoint(trailerPoints)) return nullptr;
    const GroundPose truck = GroundPose::Of(*truckPoints.front()), trailer = GroundPose::Of(*trailerPoints.front());
    return New<SpawnPointData>(truck.BehindLeft().Saved(), truck.Saved(), trailer.Saved());
}

Shared<SpawnPointData> MissionReferanceHelper::GetSpawnPointData(const CityMissionReference& city) {
    const Shared<SpawnPointData> points = BesideTruck(city.truckSpawnPointList, city.trailerSpawnPointList);
    if (!points || !HasPoint(city.characterSpawnPointList)) return nullptr;
    points->characterLastPoint = GroundPose::Of(*city.characterSpawnPointList.front()).Saved();
    return points;
}

}  // namespace game
