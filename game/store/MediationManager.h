// The one place through which the game asks for ads. It grants nothing: the backend pays for what was watched.
#pragma once

#include "game/core/Manager.h"
#include "game/core/PayloadEnums.h"
#include "records/catalogue/ContentRules.h"

namespace game {

/// The only code that talks to the ad service. It keeps one ad of each kind loaded.
class MediationIronSourceModule final : public Component {
public:
    void Init();
    bool IsInitialized() const { return initialized; }

    void LoadRewardedVideo();
    void LoadInterstitial();
    /// Dropped without a placement, and while another one is on the screen.
    void ShowRewardedVideo(const Shared<AdPlacementData>& placement);
    void ShowInterstitial();

private:
    static constexpr float FirstRetrySeconds = 2, LongestRetrySeconds = 64;

    void Enabled() override;
    void ListenToRewardedAds();
    void ListenToInterstitials();
    void RetryInterstitial();

    Shared<AdPlacementData> adPlacementData;  // of the last rewarded ad; its reward may come after it has closed
    bool isShowing = false;                   // a rewarded ad
    float retrySeconds = FirstRetrySeconds;
    TimerHandle retry;
    bool initialized = false;
};

class MediationManager final : public ManagerOf<MediationManager> {
public:
    /// A stand-in plays its card only to whoever asks for an ad.
    static bool ShowsAdsUnasked();

    void Init() override;
    void ProPackStartVideo();

private:
    void Created() override;
    void Enabled() override;
    void WatchToEarn(int index);
    void OnSceneLoadCompleted(VantSceneType scene);

    Ref<MediationIronSourceModule> mediationIronSourceModule;
    bool isFirstLoad = false;  // it has been; the first menu comes without an ad
};

}  // namespace game
