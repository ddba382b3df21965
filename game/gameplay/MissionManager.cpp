#include "game/gameplay/MissionManager.h"

#include "game/records/SerializeVector3Helper.h"

namespace game {

REGISTER_COMPONENT(MissionManager);

namespace {

PointList Mark(Object& city, const char* name, const SpawnPointReference& pose) {
    Object& point = city.AddChild(name);
    point.SetPose(SerializeVector3Helper::ToVector3(*pose.spawnPointPosition),
                  SerializeVector3Helper::ToQuaternion(*pose.spawnPointEuler));
    return {point};
}

}  // namespace

void MissionManager::Created() {
    ManagerOf::Created();
    if (!cityMissionReferenceList.empty()) return;
    for (const CityPoints& points : LoadCityPoints()) {
        Object& city = Owner().AddChild(NameOf(points.cityType));
        cityMissionReferenceList.push_back({
            .cityType = points.cityType,
            .characterSpawnPointList = Mark(city, "Character", *points.start.characterLastPoint),
            .truckSpawnPointList = Mark(city, "Truck", *points.start.truckLastPoint),
            .trailerSpawnPointList = Mark(city, "Trailer", *points.start.trailerLastPoint),
            .tutorialTruckSpawnPointList = Mark(city, "FirstJobTruck", points.firstJobTruck),
        });
    }
}

const CityMissionReference* MissionManager::FindCity(CityType city) const {
    const auto found = std::ranges::find(cityMissionReferenceList, city, &CityMissionReference::cityType);
    return found == cityMissionReferenceList.end() ? nullptr : &*found;
}

}  // namespace game
