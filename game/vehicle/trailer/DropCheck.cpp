// When a trailer counts as delivered.
#include "game/gameplay/MissionManager.h"
#include "game/online/PhotonManager.h"
#include "game/vehicle/Circumstances.h"
#include "game/vehicle/trailer/TrailerTruck.h"

namespace game {
namespace {

/// Where a mission ends, and how strict it is about it.
struct Destination {
    enum class Rule { InTheBay, SidesDoNotCount, Anywhere };

    const PointList* points;
    int index = 0;
    Rule rule = Rule::InTheBay;
};

template <class Reference, class Key>
const Reference* Find(const std::vector<Reference>& references, Key Reference::* field, Key key) {
    const auto found = std::ranges::find(references, key, field);
    return found == references.end() ? nullptr : &*found;
}

std::optional<Destination> ByParkmode(const MissionPoints* place, Parkmode mode) {
    if (!place) return std::nullopt;
    if (mode == Parkmode::perpendicularParking) return Destination{&place->trailerMediumDropPointList};
    return Destination{mode == Parkmode::reverseParking ? &place->trailerHardDropPointList
                                                        : &place->trailerDropPointList};
}

std::optional<Destination> OfQuickMission(const ProfileGame& drive, Parkmode mode) {
    const CityMissionReference* city = MissionManager::Instance->FindCity(drive.TargetCity);
    if (drive.FromTargetType == FromTargetType::CityToCity && city)
        return Destination{&city->tutorialDropPointList, 0, Destination::Rule::SidesDoNotCount};
    if (drive.FromTargetType == FromTargetType::VillageToCity) return ByParkmode(city, mode);
    if (drive.FromTargetType != FromTargetType::CityToVillage) return std::nullopt;
    const auto& villages = MissionManager::Instance->villageMissionReferenceList;
    return ByParkmode(Find(villages, &VillageMissionReference::villageType, drive.TargetVillage), mode);
}

std::optional<Destination> OfSpecialMission(const ProfileGame& drive, Parkmode mode) {
    const auto& roads = MissionManager::Instance->specialMissionReferenceList;
    auto destination = ByParkmode(Find(roads, &SpecialMissionReference::roadType, drive.currentSpecialRoad), mode);
    if (!destination || drive.FromTargetType != FromTargetType::Special) return std::nullopt;
    destination->index = TrailerTruck::specialRoadOrder(drive.TargetStationType);
    if (mode == Parkmode::skipParking) destination->rule = Destination::Rule::Anywhere;
    return destination;
}

std::optional<Destination> OfOnlineMission() {
    const PUN_RoomRuntimeData* room =
        PhotonManager::Instance ? PhotonManager::Instance->punRoomRuntimeData.get() : nullptr;
    const CityMissionReference* city = room ? MissionManager::Instance->FindCity(room->TargetCityType) : nullptr;
    if (!city || room->punPlayerDataList.empty()) return std::nullopt;
    return Destination{&city->trailerDropPointList, room->punPlayerDataList.front()->Index};
}

std::optional<Destination> DestinationOf(const ProfileGame& drive, Parkmode mode) {
    if (!MissionManager::Instance) return std::nullopt;
    switch (drive.MissionType) {
        case MissionType::QuickMission: return OfQuickMission(drive, mode);
        case MissionType::SpecialMission: return OfSpecialMission(drive, mode);
        case MissionType::OnlineMission: return OfOnlineMission();
        case MissionType::CareerMission:
            if (drive.FromTargetType != FromTargetType::CityToCity) return std::nullopt;
            return ByParkmode(MissionManager::Instance->FindCity(drive.TargetCity), mode);
        default: return std::nullopt;
    }
}

}  // namespace

int TrailerTruck::specialRoadOrder(StationType station) {
    return station >= StationType::Easy && station <= StationType::Impossible ? int(station) - 1 : 0;
}

void TrailerTruck::CheckBreakTrails() {
    if (!connected || isCoupling) return;
    const std::optional<Destination> destination = DestinationOf(PlayerDrive(), parkmode);
    if (!destination) return;
    if (destination->index < 0 || destination->index >= int(destination->points->size())) {
        if (!std::exchange(missedDropPoint, true))
            LOG_ERROR("The mission's place has no drop point ", destination->index);
        return;
    }

    if (PlayerDrive().MissionType != MissionType::OnlineMission)
        _spawnTransform = (*destination->points)[destination->index];
    if (destination->rule == Destination::Rule::Anywhere) {
        dropTriggerYes1 = dropTriggerYes2 = true;
        dropTriggerNo1 = dropTriggerNo2 = false;
    }
    const bool touchesASide = dropTriggerNo1 || dropTriggerNo2;
    if (dropTriggerYes1 && dropTriggerYes2 &&
        (!touchesASide || destination->rule == Destination::Rule::SidesDoNotCount))
        Release();
}

void TrailerTruck::Release() {
    rigid->SetKinematic(true);
    Owner().SetPosition(Owner().Position() + Axis::Up * 0.1f);  // so that the truck can pull away from under it
    BreakTrails();
}

}  // namespace game
