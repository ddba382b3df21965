#include <gtest/gtest.h>

#include "game/core/events/GamePlay.h"
#include "game/gameplay/DriveCounters.h"
#include "game/gameplay/Needs.h"
#include "game/missions/MissionCompletePanel.h"
#include "game/missions/MissionWords.h"
#include "game/records/Pay.h"

namespace game {
namespace {

namespace GamePlay = Vant::Events::GamePlay;
using enum CurrencyCode;

TEST(Needs, WarnOnceAtEachOfTheLastPercentAndThenFailEverySecond) {
    Engine engine;
    const Object& ear = Object::Create("Ear");
    std::vector<int> warnings;
    int failures = 0;
    GamePlay::HungerWarning.Add(ear, [&](int left) { warnings.push_back(left); });
    GamePlay::HungerFail.Add(ear, [&] { ++failures; });
    GamePlay::SleepFail.Add(ear, [] { ADD_FAILURE() << "a need without a maximum is off"; });

    const ContentGamePlay rules{.HungerRatePerMinute = 30, .SleepRatePerMinute = 30, .MaksHungerRate = 100};
    Needs needs;
    needs.LoadNeeds({.HungerRate = 92});
    for (int second = 0; second < 18; ++second) {
        needs.GrowNeeds(rules);
        needs.CheckRatePercent(rules);
    }
    EXPECT_EQ(warnings, (std::vector{8, 7, 6, 5, 4, 3, 2, 1}));
    EXPECT_EQ(failures, 3);
    EXPECT_EQ(needs.HungerRate, 100);
}

TEST(DriveCounters, CountMetresAndKeepTheirOwnOffences) {
    const ProfileGame record;
    DriveCounters counters;
    counters.LoadCounters(record);
    counters.CountStep(1);
    counters.CountStep(100);
    ++counters.violationCount->RedLightViolationCount;
    EXPECT_NEAR(counters.Distance, 0.5556f, 1e-4f);
    EXPECT_EQ(record.violationCount->RedLightViolationCount, 0);
}

TEST(Pay, FollowsItsRules) {
    EXPECT_EQ(BasePay({1.5f, 1}, {CM, 0.5f}, 900), 675);
    EXPECT_EQ(BasePay({1.5f, 3}, {CM, 0.02f}, 123), 11);
    EXPECT_EQ(WorthOf("no such trailer", {}, {}, {}).has_value(), false);
    const ContentGamePlay half{.MissionCancelMultiplier = 0.5f};
    EXPECT_EQ(CancelFee({.quickMissionCurrencyList = {New<MissionCurrency>(CM, 0.02f)}}, half, 250'000), 2500);
    EXPECT_EQ(CancelFee({}, half, 250'000), std::nullopt);
    EXPECT_EQ(MenuTowPrice(12'345), 593);
}

TEST(PaySlip, TakesAFineOffItsOwnCurrencyEvenBelowNothing) {
    MissionCompletedDataResponse result;
    result.defaultCurrencyList = {New<VantCurrency>(CM, 1000), New<VantCurrency>(TC, 7)};
    result.talentCurrencyList = {New<VantCurrency>(CM, 30)};
    for (const auto& [fine, left] : {std::pair(450u, 580), {1043u, -13}}) {
        result.penaltyCurrencyList = {New<VantCurrency>(CM, fine)};
        const auto totals = MissionCompletePanel::Totals(result);
        ASSERT_EQ(totals.size(), 2u);
        EXPECT_EQ(totals[0].gain, left);
        EXPECT_EQ(totals[1].gain, 7);
    }
    EXPECT_EQ(MissionWords::TimeTaken(3599), "59m 59s");
    EXPECT_EQ(MissionWords::TimeTaken(3723), "01h 02m 03s");
}

}  // namespace
}  // namespace game
