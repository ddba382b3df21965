#include "game/backend/caches/PF_Leaderboard.h"

#include "game/backend/wire/BackendClient.h"
#include "records/calls/Calls.h"

namespace game {
namespace {

void Fill(std::vector<Shared<PF_LeaderboardData>>& list, const BackendCall& call, int rowCount) {
    Backend().Call<wire::LeaderboardReply>(
        call, AskedBy::Game, wire::LeaderboardRequest{"Experience", 0, rowCount},
        [&list](wire::LeaderboardReply& reply) {
            for (const wire::LeaderboardRow& row : reply.Rows) {
                list.push_back(New<PF_LeaderboardData>(row.PlayFabId, row.DisplayName, row.Position, row.StatValue));
            }
        });
}

}  // namespace

void PF_Leaderboard::Init() {
    initialized = true;
    Fill(experienceLeaderboardList, calls::GetLeaderboard, 10);
    Fill(experienceLeaderboardAroundList, calls::GetLeaderboardAroundPlayer, 50);
}

}  // namespace game
