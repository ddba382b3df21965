// Events: results and failures of backend calls, changes of the cached player records.
#pragma once

#include "game/core/Registry.h"

namespace records {
enum class ProfileState;
enum class TalentType;
enum class TutorialState;
enum class UpgradeType;
struct AdPlacementData;
struct AzureFunctionError;
struct CompanyDriverClaimRewardDataResponse;
struct InventoryCompanyDriver;
struct InventoryCompanyOffice;
struct MissionCompletedDataResponse;
struct MultiplayerCharacter;
struct MultiplayerTruck;
struct ViolationCount;
}  // namespace records

namespace game {
struct PUN_PlayerRuntimeData;
}  // namespace game

namespace records::wire {
struct ExecutionError;
struct TransportError;
}  // namespace records::wire

namespace game::Vant::Events::PlayFab {

EVENT(WaitingProcessClose, bool);  // closes the busy overlay, whatever the flag says
EVENT(WaitingProcessFull);

// Start-up
EVENT(OnLoggedIn);
EVENT(OnInitialized, ProfileState);
EVENT(OnInitializedEconomy);
EVENT(OnPhotonAuthenticationToken, std::string, std::string);
EVENT(OnConnectedAccountsChanged);

// Changes of the cached records
EVENT(OnProfileCreated);
EVENT(TalentLevelUpgraded, TalentType);
EVENT(OnProfileMissionChanged);
EVENT(OnCompanyMissionChanged);
EVENT(OnCompanyDriversClaim, Shared<CompanyDriverClaimRewardDataResponse>, Shared<InventoryCompanyDriver>);
EVENT(OnCompanyMissionGetSucces);
EVENT(OnVIPChanged);
EVENT(OnVirtualCurrencyChanged);
EVENT(OnCompanyDriverInventoryChanged);
EVENT(OnCompanyTruckInventoryChanged);
EVENT(OnCompanyOfficeInventoryChanged);
EVENT(OnCompanyOfficeAssignTruck, Shared<InventoryCompanyOffice>);
EVENT(OnCompanyOfficeUnAssignTruck, Shared<InventoryCompanyOffice>);
EVENT(OnTruckUpgradeInventoryChanged);
EVENT(OnShowroomInventoryChanged);
EVENT(OnCustomizeInventoryChanged);
EVENT(OnRewardAdInventoryChanged);
EVENT(CompanyDriverSendJob);
EVENT(OnPurchasedTruck, std::string);  // itemId
EVENT(OnProfileGameRateChanged);
EVENT(OnProfileGameChanged);
EVENT(MyTrucksUpgraded, UpgradeType);
EVENT(CompanyTrucksUpgraded, UpgradeType);
EVENT(OnDailyLoginRewardClaimed);
EVENT(OnMissionCompleted, Shared<MissionCompletedDataResponse>);
EVENT(OnMissionReset);
EVENT(OnBuyUseFuel);
EVENT(OnViolationCheck, Shared<ViolationCount>);
EVENT(OnWashed);
EVENT(TruckDataControl, std::string);  // itemInstanceId

// The three kinds of failure: of the call, of running a function, and a refusal
EVENT(OnPlayFabError, Shared<wire::TransportError>);
EVENT(OnPlayFabFunctionError, Shared<wire::ExecutionError>);
EVENT(OnPlayFabFunctionContextError, Shared<AzureFunctionError>);

// Travel, online rooms and ads
EVENT(OnFreeTravel);
EVENT(OnRandomPlayerAI, List<Shared<PUN_PlayerRuntimeData>>);
EVENT(OnMultiplayerCharacter, std::string, Shared<MultiplayerCharacter>);  // playFabId, -
EVENT(OnMultiplayerTruck, std::string, Shared<MultiplayerTruck>);          // playFabId, -
EVENT(OnMultiplayerTrailer, std::string);                                  // playFabId
EVENT(OnRewardAd, Shared<AdPlacementData>);
EVENT(WatchToEarnAdReady);
EVENT(DailyRewardClaimAdReady);
EVENT(LuckyWheelAdReady);
EVENT(HungerAdReady);
EVENT(SleepAdReady);
EVENT(ToiletAdReady);
EVENT(FuelAdReady);
EVENT(LeaveMissionAdReady);
EVENT(MissionCompletedAdReady);

// The drive and the account
EVENT(OnFriendSearchAccountInfo);
EVENT(OnSignalRConnection, std::string, std::string);
EVENT(OnFuel);
EVENT(OnFuelEmpty);
EVENT(OnFastTravel);
EVENT(OnTow);
EVENT(OnMenuTow);
EVENT(OnHunger);
EVENT(OnSleep);
EVENT(OnToilet);
EVENT(OnWash);
EVENT(OnDeleteAccount);
EVENT(OnProfileNewsRead);
EVENT(OnExploredMap);
EVENT(OnProfileTutorialStateChanged, TutorialState);
EVENT(OnCharacterChanged, std::string);

}  // namespace game::Vant::Events::PlayFab
