#include "game/gameplay/MissionManager.h"

#include "game/core/events/GamePlay.h"
#include "game/core/events/UIGamePlay.h"
#include "game/records/SerializeVector3Helper.h"

namespace game {

using namespace Vant::Events;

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
        CityMissionReference& reference = cityMissionReferenceList.emplace_back();
        reference.cityType = points.cityType;
        reference.characterSpawnPointList = Mark(city, "Character", *points.start.characterLastPoint);
        reference.truckSpawnPointList = Mark(city, "Truck", *points.start.truckLastPoint);
        reference.trailerSpawnPointList = Mark(city, "Trailer", *points.start.trailerLastPoint);
        reference.tutorialTruckSpawnPointList = Mark(city, "FirstJobTruck", points.firstJobTruck);
    }
}

void MissionManager::Enabled() {
    Listen<&MissionManager::OnParkModeChanged>(UIGamePlay::ParkModeChanged);
    Listen<&MissionManager::OnTrailerBraked>(GamePlay::TrailerBraked);
}

void MissionManager::OnTrailerBraked() {
    switch (tmpparkmode) {
        case Parkmode::skipParking: return GamePlay::MissionCompleted.Raise(TrailerDeliveryType::Fast);
        case Parkmode::reverseParking: return GamePlay::MissionCompleted.Raise(TrailerDeliveryType::Full);
        case Parkmode::perpendicularParking: return GamePlay::MissionCompleted.Raise(TrailerDeliveryType::Close);
    }
}

const CityMissionReference* MissionManager::FindCity(CityType city) const {
    const auto found = std::ranges::find(cityMissionReferenceList, city, &CityMissionReference::cityType);
    return found == cityMissionReferenceList.end() ? nullptr : &*found;
}

}  // namespace game
