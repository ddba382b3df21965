// The counters that achievements are judged by. The backend counts; they are read once, at start-up.
#pragma once

#include "game/backend/PlayFabManager.h"
#include "game/records/Profile.h"
#include "game/records/Wire.h"

namespace game {

class PF_Achievement final : public BackendService {
public:
    void Init();
    void MapStatisticsOther(const List<wire::Statistic>& statistics);

    const Shared<AchievementStatistics> achievementStatistics = New<AchievementStatistics>();
};

}  // namespace game
