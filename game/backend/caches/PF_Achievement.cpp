#include "game/backend/caches/PF_Achievement.h"

#include "game/backend/wire/StoredData.h"
#include "records/calls/Calls.h"

namespace game {

void PF_Achievement::Init() { ReadCounters(); }

void PF_Achievement::ReadCounters() {
    const wire::StatisticsRequest request{{"QuickMissionCount", "CareerMissionCount", "OnlineGameCount",
                                           "SpecialMissionCount", "PlayTime", "TotalDistance", "CriminalCount",
                                           "CleanCount", "OilCount", "LuckyWheelSpinCount"}};
    Backend().Call<wire::StatisticsReply>(calls::GetStatistics, AskedBy::Game, request,
                                          [this](wire::StatisticsReply& reply) {
                                              MapStatisticsOther(reply.Statistics);
                                              initialized = true;
                                              counted.Raise();
                                          });
}

void PF_Achievement::MapStatisticsOther(const List<wire::Statistic>& statistics) {
    ReadStatistics(statistics, FieldsOf(*achievementStatistics));
}

}  // namespace game
