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
    void ReadCounters();
    void MapStatisticsOther(const List<wire::Statistic>& statistics);

    const Shared<AchievementStatistics> achievementStatistics = New<AchievementStatistics>();
    /// They have been read, or have come with pay that nobody waited for.
    static inline Event<> counted{"PF_Achievement.counted"};
};

}  // namespace game
