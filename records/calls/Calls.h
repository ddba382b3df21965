// The calls of the backend, one row each. The game asks by these rows, and the backend answers by them.
#pragma once

#include "records/calls/BackendCall.h"

namespace records::calls {

#define CALL(name, kind, patience) inline constexpr BackendCall name = {#name, CallKind::kind, Patience::patience}

CALL(LoginWithDevice, Question, Endless);
CALL(LoginWithSocialToken, Question, Endless);
CALL(LoginWithGamesCode, Question, Endless);
CALL(LinkGamesAccount, Question, SomeSeconds);
CALL(GetRoomToken, Question, Endless);
CALL(GetEntityProfile, Question, Endless);
CALL(SetProfileLanguage, Question, Endless);
CALL(UpdateDisplayName, Question, SomeSeconds);
CALL(AddContactEmail, Question, Endless);
CALL(RegisterPush, Question, Endless);
CALL(GetLeaderboard, Question, Endless);
CALL(GetLeaderboardAroundPlayer, Question, Endless);
CALL(GetFriends, Question, Endless);
CALL(GetAccountInfo, Question, SomeSeconds);
CALL(AddFriend, Question, SomeSeconds);
CALL(RemoveFriend, Question, SomeSeconds);

CALL(GetTitleData, Question, Endless);
CALL(GetTitleNews, Question, Endless);
CALL(GetUserData, Question, Endless);
CALL(UpdateUserData, Question, Endless);
CALL(GetReadOnlyData, Question, Endless);
CALL(GetStatistics, Question, Endless);

CALL(GetInventory, Question, Endless);
CALL(GetCatalog, Question, Endless);
CALL(GetStore, Question, Endless);
CALL(PurchaseItem, Order, SomeSeconds);
CALL(RedeemPurchase, Question, SomeSeconds);  // known by its receipt; the store keeps that, and tells of it again

CALL(GetAdPlacements, Question, Endless);
CALL(ReportAdActivity, Report, Endless);
CALL(RewardAdActivity, Report, Endless);

// Cloud functions. They travel inside this call, each with its own row.
inline constexpr std::string_view ExecuteFunction = "ExecuteFunction";

CALL(CheckFuelFunction, Question, SomeSeconds);  // the next one comes with the next autosave
CALL(BuyAndUseFuelFunction, Order, SomeSeconds);
CALL(BuyAndUseFuelFullFunction, Order, Endless);
CALL(BuyAndUseFoodFunction, Choice, SomeSeconds);
CALL(CheckWashFunction, Question, SomeSeconds);
CALL(BuyAndUseWashFunction, Service, SomeSeconds);
CALL(BuyAndUseTowFunction, Choice, SomeSeconds);
CALL(BuyAndUseMenuTowFunction, Choice, SomeSeconds);
CALL(BuyAndUseFastTravelFunction, Choice, SomeSeconds);
CALL(CheckViolationFunction, Report, SomeSeconds);  // the device keeps it, and sends it again
CALL(ModifyItemUsageFunction, Report, Endless);

CALL(ProfileMissionGetFunction, Question, Endless);
CALL(CompanyMissionGetFunction, Question, Endless);
CALL(MissionCompleteFunction, Question, SomeSeconds);  // likewise; known by its mission
CALL(MissionCancelFunction, Service, SomeSeconds);

CALL(OnTruckPurchasedFunction, Service, Endless);
CALL(TruckEngineUpgradeFunction, Order, SomeSeconds);
CALL(TruckTurboUpgradeFunction, Order, SomeSeconds);
CALL(TruckTireUpgradeFunction, Order, SomeSeconds);
CALL(TruckGearboxUpgradeFunction, Order, SomeSeconds);
CALL(TruckSuspensionUpgradeFunction, Order, SomeSeconds);
CALL(TruckFuelTankUpgradeFunction, Order, SomeSeconds);
CALL(TruckDataControlFunction, Order, Endless);
CALL(CustomizeBuyFunction, Order, SomeSeconds);
CALL(CustomizeSelectFunction, Order, SomeSeconds);

CALL(OnCompanyDriverPurchasedFunction, Service, Endless);
CALL(CompanyDriverMaxDriverFunction, Service, Endless);
CALL(CompanyDriverChangeOfficeFunction, Order, SomeSeconds);
CALL(CompanyDriverChangeTruckFunction, Order, SomeSeconds);
CALL(CompanyDriverLevelUpgradeFunction, Order, SomeSeconds);
CALL(CompanyDriverSendJobFunction, Order, SomeSeconds);
CALL(CompanyDriverClaimFunction, Prize, SomeSeconds);
CALL(CompanyDriverFireFunction, Order, SomeSeconds);
CALL(OnCompanyOfficePurchasedFunction, Service, Endless);
CALL(CompanyOfficeLevelUpgradeFunction, Order, SomeSeconds);
CALL(CompanyOfficeAssignTruckFunction, Order, SomeSeconds);
CALL(CompanyOfficeUnAssignTruckFunction, Order, SomeSeconds);
CALL(OnCompanyTruckPurchasedFunction, Service, Endless);
CALL(CompanyTruckEngineUpgradeFunction, Order, SomeSeconds);
CALL(CompanyTruckTurboUpgradeFunction, Order, SomeSeconds);
CALL(CompanyTruckTireUpgradeFunction, Order, SomeSeconds);
CALL(CompanyTruckGearboxUpgradeFunction, Order, SomeSeconds);
CALL(CompanyTruckSuspensionUpgradeFunction, Order, SomeSeconds);
CALL(CompanyTruckFuelTankUpgradeFunction, Order, SomeSeconds);
CALL(CompanyTruckChangeOfficeFunction, Order, SomeSeconds);

CALL(OnBoostCurrencyPurchasedFunction, Service, Endless);
CALL(OnTalentResetPurchasedFunction, Service, Endless);
CALL(OnExperiencePointPurchasedFunction, Service, Endless);
CALL(OnRegionTicketPurchasedFunction, Service, Endless);
CALL(OnProPackPurchasedFunction, Order, Endless);  // only the first reply names the new offices
CALL(OnLuckyWheelSpinFunction, Service, Endless);
CALL(LuckyWheelDropTableGetFunction, Question, Endless);
CALL(LuckyWheelGrantFunction, Prize, SomeSeconds);
CALL(VipFillFunction, Order, SomeSeconds);
CALL(DailyLoginClaimFunction, Prize, SomeSeconds);

CALL(OnLoginFunction, Question, Endless);
CALL(ProfileCreateFunction, Order, SomeSeconds);
CALL(ProfileNewsGetFunction, Report, Endless);
CALL(ProfileNewsReadFunction, Question, Endless);
CALL(ProfileFollowUsFunction, Order, SomeSeconds);
CALL(ProfileTalentLevelUpFunction, Order, SomeSeconds);
CALL(ProfileCharacterSelectFunction, Order, SomeSeconds);
CALL(ProfileCompanyLogoSelectFunction, Order, SomeSeconds);
CALL(ProfileAdGetFunction, Question, Endless);
CALL(ProfileDailyLoginGetFunction, Question, Endless);
CALL(ProfileAccountDeleteFunction, Order, SomeSeconds);
CALL(SignalRConnectionInfoGetFunction, Question, Endless);
CALL(FriendAddFunction, Question, SomeSeconds);

CALL(MultiplayerRandomPlayerGetFunction, Question, Endless);
CALL(MultiplayerPlayerTruckInfoGetFunction, Question, Endless);

#undef CALL

}  // namespace records::calls
