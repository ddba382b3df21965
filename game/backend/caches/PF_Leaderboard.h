// The experience leaderboard: its top, and the rows around the player, from which online rooms draw their bots.
#pragma once

#include "game/backend/PlayFabManager.h"
#include "records/calls/OnlineCalls.h"

namespace game {

class PF_Leaderboard final : public BackendService {
public:
    /// The start-up doesn't wait for the rows.
    void Init();

    std::vector<Shared<PF_LeaderboardData>> experienceLeaderboardList;
    std::vector<Shared<PF_LeaderboardData>> experienceLeaderboardAroundList;
};

}  // namespace game
