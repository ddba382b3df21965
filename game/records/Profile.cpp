#include "game/records/Profile.h"

namespace records {

bool ProfileGame::HasStoredMission() const {
    return ProfileGameState == records::ProfileGameState::InGame &&
           (MissionType == records::MissionType::CareerMission || MissionType == records::MissionType::SpecialMission);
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
