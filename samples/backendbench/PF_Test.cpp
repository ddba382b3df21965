#include "game/backend/caches/PF_Friends.h"
#include "game/backend/caches/PF_Profile.h"
#include "game/cloudfunctions/PF_Azure.h"
#include "game/core/events/GamePlay.h"
#include "game/core/events/Mediation.h"
#include "game/core/events/UIMenu.h"
#include "game/economy/PF_Ad.h"
#include "game/economy/PF_Content.h"
#include "game/economy/PF_Economy.h"
#include "game/world/MapLoadingManager.h"
#include "samples/backendbench/TestBench.h"

namespace samples {
namespace {

using namespace Vant::Events;

const List<Shared<LevelRule>>& Bands() { return GetPfContent().experienceRule->levelRuleList; }

void Reward(const Shared<AdPlacementData>& placement) {
    if (!placement) return;
    Mediation::OnRewardedVideoAdOpened.Raise(placement);  // the backend pays for no view that it hasn't heard of
    Mediation::OnRewardedVideoAdRewarded.Raise(placement);
}

Shared<AdPlacementData> LadderStep(int index) {
    return FirstWhere(GetPfAd().watchToEarnAdData->adPlacementDataList,
                      [index](const auto& step) { return step.Index == index; });
}

void Buy(const StoreEntry& entry) { GetPfEconomy().PurchaseItem(entry.PurchaseItemId, *entry.SalePrice); }

void CompleteMission() { GamePlay::MissionCompleted.Raise(TrailerDeliveryType::Full); }

void SelectFreeDrive() {
    UIMenu::SelectFreeDrive.Raise(New<MissionData>(MissionData{.FromTargetType = FromTargetType::FreeDrive}));
}

}  // namespace

Operations PF_Test::Offer() {
    return {
        {"SelectFreeDrive", SelectFreeDrive},
        {"StartFreeDrive", [] { UIMenu::StartFreeDrive.Raise(); }},
        {"OnRewardedVideoAdWatchToEarnRewarded", [this] { Reward(LadderStep(watchToEarnAdDataTestIndex)); }},
        {"OnRewardedVideoAdLuckyRewarded", [] { Reward(GetPfAd().luckyWheelAdData); }},
        {"SearchFriendsWithPlayFabIdTest", [this] { GetPfFriends().SearchFriendsWithPlayFabId(playFabId); }},
        {"AddFriendWithPlayFabIdTest", [this] { GetPfFriends().AddFriendWithPlayFabId(playFabId); }},
        {"RemoveFriendWithPlayFabIdTest", [this] { GetPfFriends().RemoveFriendWithPlayFabId(playFabId); }},
        {"QuickMissionCompletedTest", CompleteMission},
        {"CareerMissionCompletedTest", CompleteMission},
        {"OnlineMissionCompletedTest", CompleteMission},
        {"ExpLevelTest", [this] { ExpLevelTest(); }},
        {"GetCurrentLevelMaxExperience",
         [this] { LOG_INFO("level ", level, ": ", GetCurrentLevelMaxExperience(level)); }},
        {"ChangeCurrentCityTest", [this] { ChangeCurrentCityTest(); }},
        {"GetProfileMissionDataTest", PF_Azure::ProfileMissionData},
        {"PurchaseItemHungerTest", [] { Buy(*GetPfEconomy().hungerItem); }},
        {"PurchaseItemSleepTest", [] { Buy(*GetPfEconomy().sleepItem); }},
        {"PurchaseItemToiletTest", [] { Buy(*GetPfEconomy().toiletItem); }},
    };
}

void PF_Test::ExpLevelTest() {
    int next = 0;
    for (int cost = 0;; ++next) {
        const auto band =
            FirstWhere(Bands(), [next](const LevelRule& rule) { return rule.MinValue < next && next < rule.MaxValue; });
        if (!band) break;
        cost += band->Experince;
        if (texp < cost) break;
        LOG_INFO("cal ", next, " levelexp ", cost);
        texp -= cost;
    }
    level = next - 1;
    LOG_INFO("level : ", level, " nextlevel : ", next, " progress ", texp);
}

int PF_Test::GetCurrentLevelMaxExperience(int level) {
    int lastLevel = 0;
    for (const auto& band : Bands()) lastLevel = std::max(lastLevel, band->MaxValue);
    int total = 0;
    for (int n = 0; n <= lastLevel; ++n) {
        const auto band =
            FirstWhere(Bands(), [n](const LevelRule& rule) { return rule.MinValue < n && n <= rule.MaxValue; });
        if (!band) continue;
        total += band->Experince;
        if (n >= level) break;
    }
    return total;
}

void PF_Test::ChangeCurrentCityTest() const {
    ProfileGame& drive = *GetPfProfile().profileGame;
    drive.CurrentCity = currentCity;
    drive.CurrentPart = MapLoadingManager::Instance->CellOf(currentCity).value_or(drive.CurrentPart);
    GetPfProfile().UpdateGameProfileCity();
}

}  // namespace samples
