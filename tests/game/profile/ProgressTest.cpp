#include "engine/assets/Texts.h"
#include "game/cloudfunctions/PF_Azure.h"
#include "game/core/events/PlayFab.h"
#include "game/profile/AchievementManager.h"
#include "game/profile/Standing.h"
#include "tests/game/support/RunningGame.h"

namespace game {
namespace {

namespace PlayFab = Vant::Events::PlayFab;
using enum AchievementType;

TEST(Achievements, AreEarnedAtTheirBoundsAndOnce) {
    RunningGame game;
    game.Become("starter");
    game.PlayUntilMenu();
    AchievementStatistics& counters = *GetPfAchievement().achievementStatistics;
    InventoryTruckData& truck = *GetPfInventory().truckList.at(0)->inventoryTruckData;
    const TruckUpgradeRule& top = *GetPfContent().truckUpgradeRule;
    truck.TurboLevel = top.MaxUpgradeTurbo;
    truck.TireLevel = top.MaxUpgradeTire;
    truck.GearboxLevel = top.MaxUpgradeGearbox;
    truck.SuspensionLevel = top.MaxUpgradeSuspension;

    const auto deliver = [](MissionType type) {
        return [type] {
            const auto reply = New<MissionCompletedDataResponse>();
            reply->missionType = type;
            PlayFab::OnMissionCompleted.Raise(reply);
        };
    };
    const struct {
        AchievementType type;
        int& figure;
        int bound;
        std::function<void()> occasion;
    } cases[] = {
        {KingOfOnline, counters.OnlineGameCount, 1, deliver(MissionType::OnlineMission)},
        {ManOfAction, counters.CareerMissionCount, 3, deliver(MissionType::SpecialMission)},
        {TruckDriver, counters.QuickMissionCount, 20, deliver(MissionType::QuickMission)},
        {TrailerSpecialist, counters.CareerMissionCount, 40, deliver(MissionType::CareerMission)},
        {Veteran, counters.PlayTime, 10'800, deliver(MissionType::CompanyMission)},
        {DistanceMaster, counters.TotalDistance, 50'000, deliver(MissionType::FreeDrive)},
        {MrMoneybags, GetPfInventory().virtualCurrency->CashCount, 500'001,
         [] { GetPfInventory().AnnounceBalances(); }},
        {Showman, truck.EngineLevel, top.MaxUpgradeEngine, [] { PlayFab::MyTrucksUpgraded.Raise(UpgradeType{}); }},
        {Successful, GetPfProfile().profileTalent->talentList.at(1)->TalentLevel, 9,
         [] { PlayFab::TalentLevelUpgraded.Raise(TalentType::HeavyLift); }},
    };
    for (const auto& one : cases) {
        one.figure = one.bound - 1;
        one.occasion();
        EXPECT_FALSE(HoldsAchievement(one.type)) << NameOf(one.type);
        ++one.figure;
        one.occasion();
        EXPECT_TRUE(HoldsAchievement(one.type)) << NameOf(one.type);
        one.occasion();
    }
    game.Settle();
    EXPECT_EQ(game.Stored<ProfileAchievement>("AchievementProfile").profileAchievementDataList.size(),
              std::size(cases));
}

TEST(Achievements, TheFiftiethWashCountsAtOnce) {
    RunningGame game;
    game.Become("company");
    game.PlayUntilMenu();
    for (int wash = 1; wash <= 50; ++wash) {
        ASSERT_FALSE(HoldsAchievement(Clean)) << "before wash " << wash;
        Azure_GamePlay::WashCheckData::Run(0.5f);
        Azure_GamePlay::BuyUseWashData::Run();
        game.Settle();
    }
    EXPECT_TRUE(HoldsAchievement(Clean));
}

TEST(Talents, TheirTextsSayWhatTheRulesGive) {
    RunningGame game;
    game.Become("starter");
    game.PlayUntilMenu();
    Texts& texts = Service<Texts>();
    for (const auto& talent : GetPfContent().contentTalent->talentList) {
        for (int level = 1; level <= talent->MaxLevel; ++level) {
            std::string loads, gains;
            for (const auto& trailer : GetPfContent().contentTrailer->trailerItemList)
                if (trailer->talentType == talent->talentType && trailer->TalentLevel == level)
                    loads += Concat(loads.empty() ? "" : ", ", texts.GetOrBlank(trailer->ItemId));
            const BonusTalent& bonus = *talent->bonusTalentList.at(level - 1);
            const auto& weights = talent->weightTalentList;
            if (level > 1)
                gains = Concat("Pay +", 100 * weights.at(level)->Weight / weights.at(1)->Weight - 100, "%, bonus ",
                               RoundHalfAway(100 * bonus.PriceBonus), "%");
            if (bonus.ExpBonus > 0) gains += Concat(", XP +", RoundHalfAway(100 * bonus.ExpBonus), "%");
            if (gains.empty()) gains = "Now among your career loads";
            const std::string key = Concat(NameOf(talent->talentType), "_level", level, "_description");
            EXPECT_EQ(texts.Upper(texts.GetOrBlank(key)), texts.Upper(loads + "\n" + gains));
        }
    }
}

}  // namespace
}  // namespace game
