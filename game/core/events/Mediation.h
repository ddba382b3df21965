// Events: rewarded and other ads of the ad-mediation service.
#pragma once

#include "game/core/Registry.h"

namespace records {
struct AdPlacementData;
}  // namespace records

namespace game::Vant::Events::Mediation {

EVENT(OnInitializationCompleted);
EVENT(OnRewardedVideoAdOpened, Shared<AdPlacementData>);
EVENT(OnRewardedVideoAdClosed, Shared<AdPlacementData>);
EVENT(OnRewardedVideoAdStarted, Shared<AdPlacementData>);
EVENT(OnRewardedVideoAdEnded, Shared<AdPlacementData>);
EVENT(OnRewardedVideoAdRewarded, Shared<AdPlacementData>);
EVENT(OnRewardedVideoAdShowFailed, Shared<AdPlacementData>);
EVENT(OnRewardedVideoAdClicked, Shared<AdPlacementData>);
EVENT(OnAdClickedEvent);
EVENT(OnAdDisplayFailedEvent);
EVENT(OnAdLoadFailedEvent);
EVENT(OnAdDisplayedEvent);

}  // namespace game::Vant::Events::Mediation
