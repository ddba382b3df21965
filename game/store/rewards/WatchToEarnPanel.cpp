#include "game/store/rewards/WatchToEarnPanel.h"

#include "game/backend/caches/PF_Profile.h"
#include "game/core/events/PlayFab.h"
#include "game/core/events/UICommon.h"
#include "game/economy/PF_Ad.h"
#include "game/economy/PF_Content.h"
#include "game/ui/Figures.h"

namespace game {

using namespace Vant::Events;

REGISTER_COMPONENT(WatchToEarnButton);
REGISTER_COMPONENT(WatchToEarnCongratulationsPanel);
REGISTER_COMPONENT(WatchToEarnPanel);

namespace {

Shared<ProfileWatchToEarn>& Progress() { return GetPfProfile().profileAd->profileWatchToEarn; }
const List<Shared<AdPlacementData>>& Placements() { return GetPfAd().watchToEarnAdData->adPlacementDataList; }

}  // namespace

std::chrono::milliseconds UntilLadderBeginsAnew() {
    const std::chrono::minutes pause(GetPfContent().contentAdRule->WatchToEarnRuleData->AdResetMinute);
    return OrNew(Progress()->LastRewardedTime).ToDateTime() + pause - Time::Utc();
}

void WatchToEarnButton::Set(const AdPlacementData& placement, int availableIndex) {
    stepText->SetText(Concat(placement.Index + 1));
    prizeText->SetKey(placement.RewardName);
    itemImage->Load(placement.RewardName);
    OwnElement().Set(":first", placement.Index == 0);
    OwnElement().Set(":collected", placement.Index < availableIndex);
    OwnElement().Set(":available", placement.Index == availableIndex);
    OwnElement().Set(":ahead", placement.Index > availableIndex);
    watchButton->Owner().SetActive(placement.Index >= availableIndex);
    watchButton->SetInteractable(placement.Index == availableIndex);
}

void WatchToEarnCongratulationsPanel::Enabled() {
    Listen(UICommon::ShowWatchToEarnCongratulationsPanel, [this](const Shared<AdPlacementData>& placement) {
        Prize().ShowItem(placement->RewardName);
        SetShown(true);
    });
    Listen(UICommon::CloseWatchToEarnCongratulationsPanel, [this] { SetShown(false); });
    Listen(closeButton->onClick, [] { UICommon::CloseWatchToEarnCongratulationsPanel.Raise(); });
}

void WatchToEarnPanel::Enabled() {
    Listen<&WatchToEarnPanel::ShowWatchToEarnPanel>(UICommon::ShowWatchToEarnPanel);
    Listen<&WatchToEarnPanel::SetWatchToEarnData>(PlayFab::WatchToEarnAdReady);
    Listen(PlayFab::OnRewardAd, [](const Shared<AdPlacementData>& placement) {
        if (placement->AdType == AdType::WatchToEarn) UICommon::ShowWatchToEarnCongratulationsPanel.Raise(placement);
    });
    Listen(watchToEarnButtonList->pressed,
           [](int row, const std::string&) { UICommon::WatchToEarn.Raise(Placements().at(row)->Index); });
    Listen<&WatchToEarnPanel::Close>(backButton->onClick);
}

void WatchToEarnPanel::ShowWatchToEarnPanel() {
    LOG_TRACE("Remaining Time:", Figures::Countdown(UntilLadderBeginsAnew()),
              " Watched ADS Count:", Progress()->AvailableIndex);
    Frame();
    SetWatchToEarnData();
    watchToEarnButtonList->PopIn();
}

void WatchToEarnPanel::Frame() {
    const std::chrono::milliseconds left = UntilLadderBeginsAnew();
    if (left.count() <= 0 && Progress()->AvailableIndex > 0) ResetWatchToEarnData();
    if (shownIndex != Progress()->AvailableIndex) SetWatchToEarnData();
    countPanel->SetActive(left.count() > 0);
    if (left.count() > 0) countdownText->SetText(Figures::Countdown(left));
}

void WatchToEarnPanel::SetWatchToEarnData() {
    shownIndex = Progress()->AvailableIndex;
    watchToEarnButtonList->Fill<WatchToEarnButton>(
        Placements(), [](const auto& placement) { return placement->PlacementName.Str(); },
        [this](WatchToEarnButton& step, const auto& placement) { step.Set(*placement, shownIndex); });
}

// The backend goes by its own clock, and answers with the step that it has come to.
void WatchToEarnPanel::ResetWatchToEarnData() {
    Progress() = New<ProfileWatchToEarn>();
    const AdPlacementData ladder{.AdState = AdState::Rewarded, .AdType = AdType::WatchToEarn};
    PlayFabManager::Instance->ResetWatchToEarnData(New<AdPlacementData>(ladder));
    LOG_TRACE("WatchToEarnData Reset");
}

void WatchToEarnPanel::Close() {
    UICommon::CloseWatchToEarnPanel.Raise();
    HideGroup(canvasGroup);
    Owner().SetActive(false);
}

}  // namespace game
