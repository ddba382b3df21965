// The counters that achievements are judged by. The backend counts; each delivery brings them, and they can be read
// anew.
#pragma once

#include "game/backend/PlayFabManager.h"
#include "records/calls/Wire.h"
#include "records/player/Profile.h"

namespace game {

class PF_Achievement final : public BackendService {
public:
    void Init();
    void ReadCounters(std::function<void()> onDone);
    void MapStatisticsOther(const List<wire::Statistic>& statistics);

    const Shared<AchievementStatistics> achievementStatistics = New<AchievementStatistics>();
};

}  // namespace game
