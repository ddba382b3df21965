#include "game/world/MissionReferences.h"

#include "game/records/SerializeVector3Helper.h"

namespace game {
namespace {

using SerializeVector3Helper::ToSerializeVector3;

Shared<SpawnPointReference> PoseOf(const Object& point, Vec3 offset = {}) {
    return New<SpawnPointReference>(ToSerializeVector3(point.Position() + point.DirectionToWorld(offset)),
                                    ToSerializeVector3(point.Rotation()));
}

bool HasPoint(const PointList& points) { return !points.empty() && points.front(); }

}  // namespace

Shared<SpawnPointData> MissionReferanceHelper::BesideTruck(const PointList& truckPoints,
                                                           const PointList& trailerPoints) {
    if (!HasPoint(truckPoints) || !HasPoint(trailerPoints)) return nullptr;
    const Object& truck = *truckPoints.front();
    return New<SpawnPointData>(PoseOf(truck, {-6, 0, -6}), PoseOf(truck), PoseOf(*trailerPoints.front()));
}

Shared<SpawnPointData> MissionReferanceHelper::GetSpawnPointData(const CityMissionReference& city) {
    const Shared<SpawnPointData> points = BesideTruck(city.truckSpawnPointList, city.trailerSpawnPointList);
    if (!points || !HasPoint(city.characterSpawnPointList)) return nullptr;
    points->characterLastPoint = PoseOf(*city.characterSpawnPointList.front());
    return points;
}

}  // namespace game
