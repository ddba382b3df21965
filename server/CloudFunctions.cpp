// The table of cloud functions: each name with its rule.
#include "server/Endpoint.h"
#include "server/rules/Ads.h"
#include "server/rules/Company.h"
#include "server/rules/Driving.h"
#include "server/rules/Missions.h"
#include "server/rules/Offers.h"
#include "server/rules/Profile.h"
#include "server/rules/Rewards.h"
#include "server/rules/Rooms.h"
#include "server/rules/Trucks.h"

namespace server {
namespace {

template <auto upgrade, UpgradeType part>
auto UpgradePart(Call& call, const OwnedItemRequest& request) {
    return upgrade(call, request, part);
}

template <UpgradeType part>
constexpr auto OwnTruck = Serve<UpgradePart<UpgradeTruck, part>>;
template <UpgradeType part>
constexpr auto CompanyTruck = Serve<UpgradePart<UpgradeCompanyTruck, part>>;

/// There is no hub; a client that gets no address doesn't connect.
SignalRConnectionResponse GetHubAddress(Call&, const SignalRConnectionRequest&) { return {}; }
/// The function names nobody. Friends are added by the call AddFriend.
AddFriendResponse AddNoFriend(Call&, const wire::Nothing&) { return {}; }

using enum UpgradeType;

constexpr Endpoint Functions[] = {
    {calls::CheckFuelFunction, Serve<CheckFuel>},
    {calls::BuyAndUseFuelFunction, Serve<BuyFuel>},
    {calls::BuyAndUseFuelFullFunction, Serve<UseFuelItem>},
    {calls::BuyAndUseFoodFunction, Serve<BuyFood>},
    {calls::CheckWashFunction, Serve<CheckWash>},
    {calls::BuyAndUseWashFunction, Serve<BuyWash>},
    {calls::BuyAndUseTowFunction, Serve<BuyTow>},
    {calls::BuyAndUseMenuTowFunction, Serve<BuyMenuTow>},
    {calls::BuyAndUseFastTravelFunction, Serve<BuyFastTravel>},
    {calls::CheckViolationFunction, Serve<CheckViolations>},
    {calls::ModifyItemUsageFunction, Serve<SettleSpin>},

    {calls::ProfileMissionGetFunction, Serve<GetMissions>},
    {calls::CompanyMissionGetFunction, Serve<GetCompanyJobs>},
    {calls::MissionCompleteFunction, Serve<CompleteMission>},
    {calls::MissionCancelFunction, Serve<CancelMission>},

    {calls::OnTruckPurchasedFunction, Serve<OnTruckPurchased>},
    {calls::TruckEngineUpgradeFunction, OwnTruck<Engine>},
    {calls::TruckTurboUpgradeFunction, OwnTruck<Turbo>},
    {calls::TruckTireUpgradeFunction, OwnTruck<Tire>},
    {calls::TruckGearboxUpgradeFunction, OwnTruck<Gearbox>},
    {calls::TruckSuspensionUpgradeFunction, OwnTruck<Suspension>},
    {calls::TruckFuelTankUpgradeFunction, OwnTruck<FuelTank>},
    {calls::TruckDataControlFunction, Serve<ControlTruckData>},
    {calls::CustomizeBuyFunction, Serve<BuyParts>},
    {calls::CustomizeSelectFunction, Serve<SelectParts>},

    {calls::OnCompanyDriverPurchasedFunction, Serve<OnDriverPurchased>},
    {calls::CompanyDriverMaxDriverFunction, Serve<RaiseDriverToTop>},
    {calls::CompanyDriverChangeOfficeFunction, Serve<ChangeDriverOffice>},
    {calls::CompanyDriverChangeTruckFunction, Serve<ChangeDriverTruck>},
    {calls::CompanyDriverLevelUpgradeFunction, Serve<UpgradeDriver>},
    {calls::CompanyDriverSendJobFunction, Serve<SendDriverOnJob>},
    {calls::CompanyDriverClaimFunction, Serve<ClaimJob>},
    {calls::CompanyDriverFireFunction, Serve<FireDriver>},
    {calls::OnCompanyOfficePurchasedFunction, Serve<OnOfficePurchased>},
    {calls::CompanyOfficeLevelUpgradeFunction, Serve<UpgradeOffice>},
    {calls::CompanyOfficeAssignTruckFunction, Serve<AssignTruck>},
    {calls::CompanyOfficeUnAssignTruckFunction, Serve<UnassignTruck>},
    {calls::OnCompanyTruckPurchasedFunction, Serve<OnCompanyTruckPurchased>},
    {calls::CompanyTruckEngineUpgradeFunction, CompanyTruck<Engine>},
    {calls::CompanyTruckTurboUpgradeFunction, CompanyTruck<Turbo>},
    {calls::CompanyTruckTireUpgradeFunction, CompanyTruck<Tire>},
    {calls::CompanyTruckGearboxUpgradeFunction, CompanyTruck<Gearbox>},
    {calls::CompanyTruckSuspensionUpgradeFunction, CompanyTruck<Suspension>},
    {calls::CompanyTruckFuelTankUpgradeFunction, CompanyTruck<FuelTank>},
    {calls::CompanyTruckChangeOfficeFunction, Serve<ChangeTruckOffice>},

    {calls::OnBoostCurrencyPurchasedFunction, Serve<OnCurrencyBoostPurchased>},
    {calls::OnTalentResetPurchasedFunction, Serve<OnTalentResetPurchased>},
    {calls::OnExperiencePointPurchasedFunction, Serve<OnExperiencePurchased>},
    {calls::OnRegionTicketPurchasedFunction, Serve<OnRegionTicketPurchased>},
    {calls::OnProPackPurchasedFunction, Serve<OnProPackPurchased>},
    {calls::OnLuckyWheelSpinFunction, Serve<OnSpinsOrBoostPurchased>},
    {calls::LuckyWheelDropTableGetFunction, Serve<GetDropTables>},
    {calls::LuckyWheelGrantFunction, Serve<SpinWheel>},
    {calls::VipFillFunction, Serve<FillVip>},
    {calls::DailyLoginClaimFunction, Serve<ClaimDailyPrize>},

    {calls::OnLoginFunction, Serve<OnLogin>},
    {calls::ProfileCreateFunction, Serve<CreateProfile>},
    {calls::ProfileNewsGetFunction, Serve<AddNews>},
    {calls::ProfileNewsReadFunction, Serve<ReadNews>},
    {calls::ProfileFollowUsFunction, Serve<FollowUs>},
    {calls::ProfileTalentLevelUpFunction, Serve<RaiseTalent>},
    {calls::ProfileCharacterSelectFunction, Serve<SelectCharacter>},
    {calls::ProfileCompanyLogoSelectFunction, Serve<SelectLogo>},
    {calls::ProfileAdGetFunction, Serve<GetAdState>},
    {calls::ProfileDailyLoginGetFunction, Serve<GetDailyLogin>},
    {calls::ProfileAccountDeleteFunction, Serve<DeleteAccount>},
    {calls::SignalRConnectionInfoGetFunction, Serve<GetHubAddress>},
    {calls::FriendAddFunction, Serve<AddNoFriend>},

    {calls::MultiplayerRandomPlayerGetFunction, Serve<GetRoomPlayers>},
    {calls::MultiplayerPlayerTruckInfoGetFunction, Serve<GetRoomPlayerLook>},
};

}  // namespace

std::span<const Endpoint> CloudFunctions() { return Functions; }

}  // namespace server
