// The places where a rewarded ad is offered, and the rewards for watching one.
#pragma once

#include "game/backend/PlayFabManager.h"
#include "records/calls/Wire.h"
#include "records/catalogue/ContentRules.h"

namespace game {

class PF_Ad final : public BackendService {
public:
    void Init() { GetAllAdPlacements(); }

    void ReportAdActivity(wire::AdActivity activity, const Shared<AdPlacementData>& placement);
    /// Claims the reward for an ad that was watched to its end. Asked for again, it claims the same once more, and no
    /// reward is paid twice.
    void RewardAdActivity(const Shared<AdPlacementData>& placement);
    /// Reads a placement anew: its reward may have changed.
    void Refresh(const AdPlacementData& placement);

    /// Once it has paid, the backend names it again only after a pause.
    void AskForProPackAd();

    /// Sorted by index.
    const Shared<WatchToEarnAdData> watchToEarnAdData = New<WatchToEarnAdData>();

    // Each is null while the backend has named no such placement, and is replaced when it is read anew.
    Shared<AdPlacementData> dailyRewardClaimAdData;
    Shared<AdPlacementData> luckyWheelAdData;
    Shared<AdPlacementData> proPackData;
    Shared<AdPlacementData> hungerAdData;
    Shared<AdPlacementData> sleepAdData;
    Shared<AdPlacementData> toiletAdData;
    Shared<AdPlacementData> fuelAdData;
    Shared<AdPlacementData> leaveMissionAdData;
    Shared<AdPlacementData> missionCompleteData;

    List<wire::Placement> AdPlacements;  // of the latest answer

private:
    /// One ad, from its opening to its payment. The backend pays only for a view that it has heard of. So the claim
    /// waits for the answer to that report, and both are sent until they are answered.
    struct View {
        Shared<AdPlacementData> placement;
        std::string orderId;
        bool isKnown = false, isWatched = false, isPaid = false, isRefused = false;
    };

    void ReportOpening(const Shared<View>& view);
    void Claim(const Shared<View>& view);

    void GetAllAdPlacements();
    void GetPlacements(const char* name);
    void MapWatchToEarnAdPlacements();
    void MapSinglePlacements();

    void TakeReward(Shared<AdPlacementData> placement, const wire::AdRewardReply& reward);
    void AddVirtualCurrency(const Map<int>& granted);
    void AddBundle(std::string_view itemId);
    void InventoryChanged(const List<wire::AdItem>& items);

    std::map<String, Shared<View>> views;  // the latest of each placement
};

}  // namespace game
