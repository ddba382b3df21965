#include "game/store/MediationManager.h"

#include "engine/device/kits/Kits.h"
#include "game/core/Deployment.h"
#include "game/core/events/Mediation.h"
#include "game/core/events/UICommon.h"
#include "game/core/events/UIGamePlay.h"
#include "game/core/events/UIMenu.h"
#include "game/core/events/VantScene.h"
#include "game/economy/PF_Ad.h"
#include "game/store/Goods.h"
#include "game/store/demo/DemoNotices.h"

namespace game {

using namespace Vant::Events;

REGISTER_COMPONENT(MediationIronSourceModule);
REGISTER_COMPONENT(MediationManager);

namespace {

AdService& Ads() { return *Service<Kits>().ads; }
const std::string& RewardedUnit() { return Service<Deployment>().rewardedAdUnit; }
const std::string& InterstitialUnit() { return Service<Deployment>().interstitialAdUnit; }

/// The service tells of both units by the same events.
template <class... More>
void ListenToUnit(Component& listener, Event<std::string, More...>& event, std::string unit, Callback onEvent) {
    listener.Listen(event, [unit, onEvent](const std::string& told, const More&...) {
        if (told == unit) onEvent();
    });
}

}  // namespace

void MediationIronSourceModule::Enabled() {
    Listen(Ads().started, [this] {
        initialized = true;
        LoadRewardedVideo();
        LoadInterstitial();
        Mediation::OnInitializationCompleted.Raise();
    });
    ListenToRewardedAds();
    ListenToInterstitials();
}

void MediationIronSourceModule::ListenToRewardedAds() {
    const auto on = [this](auto& event, Callback react) {
        ListenToUnit(*this, event, RewardedUnit(), [this, react] {
            if (adPlacementData) react();
        });
    };
    const auto end = [this](Event<Shared<AdPlacementData>>& told) {
        isShowing = false;
        told.Raise(adPlacementData);
    };
    on(Ads().displayed, [this] { Mediation::OnRewardedVideoAdOpened.Raise(adPlacementData); });
    on(Ads().clicked, [this] { Mediation::OnRewardedVideoAdClicked.Raise(adPlacementData); });
    on(Ads().rewarded, [this] {
        if (std::exchange(adPlacementData->AdState, AdState::Rewarded) == AdState::Rewarded) return;
        Mediation::OnRewardedVideoAdRewarded.Raise(adPlacementData);
        LoadRewardedVideo();
    });
    on(Ads().closed, [end] { end(Mediation::OnRewardedVideoAdClosed); });
    on(Ads().showFailed, [this, end] {
        end(Mediation::OnRewardedVideoAdShowFailed);
        LoadRewardedVideo();
    });
}

void MediationIronSourceModule::ListenToInterstitials() {
    const auto on = [this](auto& event, Callback react) { ListenToUnit(*this, event, InterstitialUnit(), react); };
    on(Ads().loaded, [this] { retrySeconds = FirstRetrySeconds; });
    on(Ads().clicked, [] { Mediation::OnAdClickedEvent.Raise(); });
    on(Ads().loadFailed, [this] {
        Mediation::OnAdLoadFailedEvent.Raise();
        RetryInterstitial();
    });
    on(Ads().showFailed, [this] {
        Mediation::OnAdDisplayFailedEvent.Raise();
        LoadInterstitial();
    });
    on(Ads().displayed, [this] {
        Mediation::OnAdDisplayedEvent.Raise();
        LoadInterstitial();
    });
}

void MediationIronSourceModule::Init() {
    Ads().SetKey(Service<Deployment>().adServiceKey);
    Ads().Start();
}

void MediationIronSourceModule::LoadRewardedVideo() { Ads().Load(RewardedUnit()); }

void MediationIronSourceModule::LoadInterstitial() { Ads().Load(InterstitialUnit()); }

// Without a network every load fails at once.
void MediationIronSourceModule::RetryInterstitial() {
    retry.Stop();
    retry = AfterReal(retrySeconds, [this] { LoadInterstitial(); });
    retrySeconds = std::min(2 * retrySeconds, LongestRetrySeconds);
}

void MediationIronSourceModule::ShowRewardedVideo(const Shared<AdPlacementData>& placement) {
    if (!placement || isShowing) return;
    // One that was watched pays before another is shown.
    if (placement->AdState == AdState::Rewarded) return Mediation::OnRewardedVideoAdRewarded.Raise(placement);
    if (!Ads().IsReady(RewardedUnit())) return LoadRewardedVideo();
    isShowing = true;
    adPlacementData = placement;
    placement->AdState = AdState::Passed;
    const auto show = [this] {
        Ads().Show(RewardedUnit());
        LoadRewardedVideo();
    };
    DemoNotices::Instance->BeforeRewardedAd(show, [this] { isShowing = false; });
}

void MediationIronSourceModule::ShowInterstitial() {
    if (Ads().IsReady(InterstitialUnit())) Ads().Show(InterstitialUnit());
    LoadInterstitial();
}

void MediationManager::Created() {
    ManagerOf::Created();
    mediationIronSourceModule = Owner().GetOrAdd<MediationIronSourceModule>();
}

void MediationManager::Enabled() {
    // No placement pays for a tow, so its two requests show nothing.
    const std::pair<Event<>&, Shared<AdPlacementData> PF_Ad::*> requests[] = {
        {UICommon::LuckyWheelVideo, &PF_Ad::luckyWheelAdData},
        {UIGamePlay::HungerVideo, &PF_Ad::hungerAdData},
        {UIGamePlay::SleepVideo, &PF_Ad::sleepAdData},
        {UIGamePlay::ToiletVideo, &PF_Ad::toiletAdData},
        {UIGamePlay::FuelVideo, &PF_Ad::fuelAdData},
        {UIMenu::LeaveMissionVideo, &PF_Ad::leaveMissionAdData},
        {UIGamePlay::MissionCompleteVideo, &PF_Ad::missionCompleteData}};
    for (const auto& [request, placement] : requests)
        Listen(request, [this, placement] { mediationIronSourceModule->ShowRewardedVideo(GetPfAd().*placement); });
    Listen<&MediationManager::WatchToEarn>(UICommon::WatchToEarn);
    Listen<&MediationManager::OnSceneLoadCompleted>(VantScene::SceneLoadCompleted);
}

void MediationManager::Init() {
    mediationIronSourceModule->Init();
    Manager::Init();
}

bool MediationManager::ShowsAdsUnasked() { return !Ads().IsStandIn(); }

void MediationManager::ProPackStartVideo() { mediationIronSourceModule->ShowRewardedVideo(GetPfAd().proPackData); }

void MediationManager::WatchToEarn(int index) {
    const auto isThatStep = [index](const AdPlacementData& step) { return step.Index == index; };
    mediationIronSourceModule->ShowRewardedVideo(
        FirstWhere(GetPfAd().watchToEarnAdData->adPlacementDataList, isThatStep));
}

void MediationManager::OnSceneLoadCompleted(VantSceneType scene) {
    if (IsFreeOfAds()) return;
    const bool isLater = std::exchange(isFirstLoad, true);
    if (scene == VantSceneType::GameScene || (scene == VantSceneType::MenuScene && isLater))
        mediationIronSourceModule->ShowInterstitial();
}

}  // namespace game
