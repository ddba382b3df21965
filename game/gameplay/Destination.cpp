#include "game/gameplay/Destination.h"

#include "game/economy/PF_Content.h"
#include "game/gameplay/MissionManager.h"
#include "game/room/PhotonManager.h"
#include "game/world/MapLoadingManager.h"

namespace game {
namespace {

const PUN_RoomRuntimeData* Room() { return PhotonManager::Instance ? &CurrentRoom() : nullptr; }

CityType TargetCityOf(const ProfileGame& drive) {
    if (drive.MissionType != MissionType::OnlineMission) return drive.TargetCity;
    return Room() ? Room()->TargetCityType : CityType::None;
}

enum class Target { None, City, Village, SpecialRoad };

Target KindOfTarget(const ProfileGame& drive) {
    if (!MissionManager::Instance) return Target::None;
    const FromTargetType route = drive.FromTargetType;
    switch (drive.MissionType) {
        case MissionType::OnlineMission: return Target::City;
        case MissionType::CareerMission: return route == FromTargetType::CityToCity ? Target::City : Target::None;
        case MissionType::SpecialMission: return route == FromTargetType::Special ? Target::SpecialRoad : Target::None;
        case MissionType::QuickMission:
            if (route == FromTargetType::CityToVillage) return Target::Village;
            return route == FromTargetType::CityToCity || route == FromTargetType::VillageToCity ? Target::City
                                                                                                 : Target::None;
        default: return Target::None;
    }
}

const MissionPoints* PointsAtTarget(const ProfileGame& drive) {
    switch (KindOfTarget(drive)) {
        case Target::None: return nullptr;
        case Target::City: return MissionManager::Instance->FindCity(TargetCityOf(drive));
        case Target::Village: return MissionManager::Instance->FindVillage(drive.TargetVillage);
        case Target::SpecialRoad: return MissionManager::Instance->FindSpecialRoad(drive.currentSpecialRoad);
    }
}

bool IsQuickBetweenCities(const ProfileGame& drive) {
    return drive.MissionType == MissionType::QuickMission && drive.FromTargetType == FromTargetType::CityToCity;
}

Object* PointAt(const PointList& points, int index) {
    return index >= 0 && index < int(points.size()) ? points[index].Get() : nullptr;
}

}  // namespace

TrailerDeliveryType DeliveryTypeOf(Parkmode mode) {
    switch (mode) {
        case Parkmode::skipParking: return TrailerDeliveryType::Fast;
        case Parkmode::reverseParking: return TrailerDeliveryType::Full;
        case Parkmode::perpendicularParking: return TrailerDeliveryType::Close;
    }
    return TrailerDeliveryType::None;
}

int StationIndex(StationType station) {
    return station >= StationType::Easy && station <= StationType::Impossible ? int(station) - 1 : 0;
}

Object* TowStationOf(const ProfileGame& drive) {
    const auto isInAmerica = [](CityType city) {
        return GetPfContent().contentCityData->RegionOf(city) == RegionType::NorthAmerica;
    };
    if (drive.MissionType != MissionType::SpecialMission ||
        isInAmerica(drive.FromCity) == isInAmerica(drive.CurrentCity))
        return nullptr;
    const SpecialMissionReference* road = MissionManager::Instance->FindSpecialRoad(drive.currentSpecialRoad);
    return road ? PointAt(road->truckSpawnPointList, StationIndex(drive.FromStationType)) : nullptr;
}

Object* DropPointOf(const ProfileGame& drive, TrailerDeliveryType delivery) {
    const MissionPoints* place = PointsAtTarget(drive);
    if (!place) return nullptr;
    if (drive.MissionType == MissionType::OnlineMission) {
        const Shared<PUN_PlayerRuntimeData> player = Room()->LocalPlayer();
        return player ? PointAt(place->trailerDropPointList, player->Index) : nullptr;
    }
    if (IsQuickBetweenCities(drive))
        return PointAt(MissionManager::Instance->FindCity(drive.TargetCity)->tutorialDropPointList, 0);

    const PointList& bays = delivery == TrailerDeliveryType::Close  ? place->trailerMediumDropPointList
                            : delivery == TrailerDeliveryType::Full ? place->trailerHardDropPointList
                                                                    : place->trailerDropPointList;
    return PointAt(bays, drive.MissionType == MissionType::SpecialMission ? StationIndex(drive.TargetStationType) : 0);
}

PointList CargoAreaPointsOf(const ProfileGame& drive) {
    const MissionPoints* place = PointsAtTarget(drive);
    if (!place || drive.MissionType == MissionType::OnlineMission || IsQuickBetweenCities(drive)) return {};
    if (drive.MissionType != MissionType::SpecialMission) return place->trailerTriggerDropPointList;
    Object* atStation = PointAt(place->trailerTriggerDropPointList, StationIndex(drive.TargetStationType));
    return atStation ? PointList{atStation} : PointList{};
}

std::optional<SerializeVector2Int> TargetCellOf(const ProfileGame& drive) {
    const auto& map = MapLoadingManager::Instance;
    switch (KindOfTarget(drive)) {
        case Target::None: return std::nullopt;
        case Target::City: return map->CellOf(TargetCityOf(drive));
        case Target::Village: return map->CellOf(drive.TargetVillage);
        case Target::SpecialRoad: return map->CellOf(drive.currentSpecialRoad);
    }
}

}  // namespace game
