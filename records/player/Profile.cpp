#include "records/player/Profile.h"

#include "records/player/MissionOffers.h"
#include "records/rules/Offences.h"

namespace records {
namespace {

/// What a drive keeps of its mission.
void Match(auto& drive, auto& mission, const auto& copy) {
    copy(drive.MissionId, mission.MissionId);
    copy(drive.TruckItemId, mission.TruckItemId);
    copy(drive.TrailerItemId, mission.TrailerItemId);
    copy(drive.TrailerCompanyId, mission.TrailerCompanyId);
    copy(drive.FromTargetType, mission.FromTargetType);
    copy(drive.FromCity, mission.FromCity);
    copy(drive.TargetCity, mission.TargetCity);
    copy(drive.FromVillage, mission.FromVillage);
    copy(drive.TargetVillage, mission.TargetVillage);
    copy(drive.FromStationType, mission.FromStationType);
    copy(drive.TargetStationType, mission.TargetStationType);
    copy(drive.currentSpecialRoad, mission.SpecialRoadType);
    copy(drive.CurrentCityPlace, mission.CityPlaceType);
    copy(drive.DistanceMeter, mission.DistanceMeter);
    copy(drive.missionTimeData, mission.missionTimeData);
}

}  // namespace

int ViolationCount::Total() const {
    int total = 0;
    for (const Offence& offence : Offences) total += this->*offence.count;
    return total;
}

bool ProfileGame::IsQuickBetweenCities() const {
    return MissionType == records::MissionType::QuickMission && FromTargetType == records::FromTargetType::CityToCity;
}

bool ProfileGame::HasStoredMission() const {
    return ProfileGameState == records::ProfileGameState::InGame && Kind().canBeContinued;
}

void ProfileGame::Take(const MissionData& mission, records::MissionType kind) {
    MissionType = kind;
    Match(*this, mission, [](auto& kept, const auto& offered) { kept = std::decay_t<decltype(kept)>(offered); });
}

MissionData ProfileGame::Mission() const {
    MissionData mission;
    Match(*this, mission, [](const auto& kept, auto& offered) { offered = std::decay_t<decltype(offered)>(kept); });
    return mission;
}

void ProfileGame::MoveTo(const RigPlace& place) {
    CurrentPart = place.cell;
    spawnPointData = place.poses;
}

void ProfileGame::EndMission() {
    const ProfileGame before = *this;
    *this = {
        .ProfileMissionStartType = before.ProfileMissionStartType,
        .CurrentGarage = before.CurrentGarage,
        .CurrentCity = before.CurrentCity,
        .CurrentCityPlace = before.CurrentCityPlace,
        .CurrentPart = before.CurrentPart,
        .spawnPointData = before.spawnPointData,
        .missionTimeData = before.missionTimeData,
    };
    NeedLevels::operator=(before);
}

bool ProfileDailyLogin::IsPrizeDue(DateTime now) const {
    if (!lastClaimedTime) return true;
    VantTimeData date = *lastClaimedTime;
    date.Hour = 0;  // it may round up to the next midnight
    return std::chrono::floor<std::chrono::days>(now) > date.ToDateTime();
}

float ProfileExploredMap::GetTotalExploredArea() const {
    size_t areas = 0;
    for (const auto& grid : exploredGridList) areas += grid ? grid->exploredAreaList.size() : 0;
    return static_cast<float>(areas);
}

}  // namespace records
