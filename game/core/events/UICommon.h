// Events: screens shared by menu and drive.
#pragma once

#include "game/core/Registry.h"

namespace engine {
class Object;
}  // namespace engine

namespace records {
enum class CityType;
enum class ProfileMissionStartType;
struct AdPlacementData;
struct DailyLoginData;
struct MissionData;
struct VantCurrency;
}  // namespace records

namespace game::Vant::Events::UICommon {

EVENT(SetMapPanelExplored);
EVENT(SelectFastTravelCity, CityType, Ref<Object>);
EVENT(FastTravelSet, CityType, Ref<Object>);
EVENT(ShowFastTravelPanel);
EVENT(CloseFastTravelPopUp);
EVENT(ShowCareerMissionPanel);
EVENT(SelectCareerMission, Shared<MissionData>);
EVENT(StartCareerMission, ProfileMissionStartType);
EVENT(ClearCareerMissionMap);
EVENT(RefreshMissionData);
EVENT(StartMissionIWillDrive);
EVENT(ShowSpecialMissionPanel);
EVENT(SelectSpecialMission, Shared<MissionData>);
EVENT(StartSpecialMission, ProfileMissionStartType);
EVENT(ShowDailyLoginPanel);
EVENT(ShowDailyLoginRewardClaimPanel, bool, Shared<DailyLoginData>);  // state, -
EVENT(DailyLoginRewardClaim);
EVENT(ShowSpecialOfferPanel);
EVENT(ShowSpecialOfferAreYouSurePopUpPanel, bool);
EVENT(PurchaseSpecialOffer, std::string, Shared<VantCurrency>);  // purchaseItemId, currency
EVENT(ShowWatchToEarnPanel);
EVENT(CloseWatchToEarnPanel);
EVENT(ShowWatchToEarnCongratulationsPanel, Shared<AdPlacementData>);
EVENT(CloseWatchToEarnCongratulationsPanel);
EVENT(WatchToEarn, int);  // index
EVENT(ShowLuckyPanel);
EVENT(CloseLuckyPanel);
EVENT(ShowLuckyWheelCongratulationsPanel, bool, std::string);  // state, itemId
EVENT(LuckyWheelVideo);
EVENT(OnLuckyWheelRewarded);
EVENT(TurnLuckyWheelRewarded, int, Shared<AdPlacementData>);
EVENT(TurnLuckyWheelIAP, int, std::string);                    // finalAngle, grantedItemId
EVENT(PurchaseLuckyWheel, std::string, Shared<VantCurrency>);  // purchaseItemId, currency
EVENT(OnFreeSpin, std::string);                                // grantedItemId
EVENT(OnLuckySpinModify);
EVENT(OnLuckyWheelIAP);
EVENT(ShowProPackPanel);
EVENT(CloseProPackPanel);
EVENT(PurchaseProPack, std::string, Shared<VantCurrency>);  // purchaseItemId, currency

}  // namespace game::Vant::Events::UICommon
