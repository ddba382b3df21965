#include "game/backend/PF_Leaderboard.h"

#include "game/backend/BackendClient.h"

namespace game {
namespace {

void Fill(std::vector<Shared<PF_LeaderboardData>>& list, const char* call, int rowCount) {
    Backend().Call<wire::LeaderboardReply>(
        call, wire::LeaderboardRequest{"Experience", 0, rowCount}, [&list](wire::LeaderboardReply& reply) {
            for (const wire::LeaderboardRow& row : reply.Rows) {
                list.push_back(New<PF_LeaderboardData>(row.PlayFabId, row.DisplayName, row.Position, row.StatValue));
            }
        });
}

}  // namespace

void PF_Leaderboard::Init() {
    initialized = true;
    Fill(experienceLeaderboardList, "GetLeaderboard", 10);
    Fill(experienceLeaderboardAroundList, "GetLeaderboardAroundPlayer", 50);
}

}  // namespace game
