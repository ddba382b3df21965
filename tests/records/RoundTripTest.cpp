// Every record that has a JSON form. A new one belongs in the list.
#include <gmock/gmock.h>

#include <set>

#include "engine/object/Json.h"
#include "records/Values.h"
#include "records/calls/CompanyCalls.h"
#include "records/calls/CustomizeCalls.h"
#include "records/calls/DriveCalls.h"
#include "records/calls/Envelope.h"
#include "records/calls/MissionCalls.h"
#include "records/calls/OnlineCalls.h"
#include "records/calls/ProfileCalls.h"
#include "records/calls/RewardCalls.h"
#include "records/calls/TruckCalls.h"
#include "records/calls/Wire.h"
#include "records/catalogue/Catalogue.h"
#include "records/catalogue/CatalogueParts.h"
#include "records/catalogue/ContentRules.h"
#include "records/catalogue/ContentWorld.h"
#include "records/catalogue/ViolationData.h"
#include "records/player/CompanyItems.h"
#include "records/player/Inventory.h"
#include "records/player/InventoryParts.h"
#include "records/player/InventoryTruck.h"
#include "records/player/MissionOffers.h"
#include "records/player/Profile.h"
#include "records/player/Settings.h"

namespace records {
namespace {

/// One for each kind of field, and all of them hard to keep.
constexpr std::string_view Samples[] = {
    "true",
    "-16777215.5",
    "4294967295",
    R"("2026-03-18T09:00:00.123Z")",
    R"([{},null])",
    R"(["z\"\n\u00e9",null,""])",
    R"([1,99])",
    R"([{},{}])",
    R"({"z":"","a":null})",
    R"({"z":1,"a":-2})",
    R"({"X":-3,"Y":4})",
};

std::string Written(RecordView record) {
    JsonWriter writer;
    WriteRecord(record, writer);
    return std::move(writer.text);
}

bool Take(RecordView record, const Field& field, std::string_view json) {
    return bool(SetFields(record, Concat("{\"", field.name, "\":", json, "}")));
}

void ExpectToSurvive(RecordView original, RecordView copy) {
    ASSERT_TRUE(SetFields(copy, Written(original)));
    EXPECT_EQ(Written(copy), Written(original));
}

void ExpectRoundTrips(RecordView original, RecordView copy) {
    SCOPED_TRACE(original.table->typeName);
    ExpectToSurvive(original, copy);
    std::set<std::string_view> keys;
    for (const Field& field : original.table->fields) {
        EXPECT_TRUE(keys.insert(field.name).second) << field.name << " is listed twice";
        int taken = 0;
        for (const std::string_view sample : Samples) {
            if (!Take(original, field, sample)) continue;
            ++taken;
            ExpectToSurvive(original, copy);
        }
        EXPECT_GT(taken, 0) << "no sample fits " << field.name;
        EXPECT_TRUE(Take(original, field, "null"));
        ExpectToSurvive(original, copy);
    }
}

template <class T>
void ExpectRoundTripsOfOne() {
    T original{}, copy{};
    ExpectRoundTrips(FieldsOf(original), FieldsOf(copy));
}

template <class... Records>
void ExpectRoundTripsOf() {
    for (const auto check : {ExpectRoundTripsOfOne<Records>...}) check();
}

TEST(Records, EveryFieldOfEachIsReadAsItWasWritten) {
    ExpectRoundTripsOf<
        NoData, VantCurrency, VantTimeData, SerializeVector2Int, SerializeVector3, SpawnPointReference, SpawnPointData,
        UpgradePrice, SkillPointRule, LevelRule, MultiplierRule, MissionExperienceRule, TrailerDeliveryBonus,
        ExperienceRule, BonusTalent, UpgradeTalent, WeightTalent, ContentTalentData, ContentTalent, AchievementData,
        ContentAchievement, CharacterSkill, TruckUpgradeRule, CompanyOfficeRule, CompanyDriverBonusData,
        CompanyDriverBonus, CompanyDriverData, CompanyDriverRule, VIPPrize, VIPRuleData, ContentVIP,
        SocialMediaFollowRule, ContentSocialMediaFollow, DailyLoginPrize, DailyLoginData, DailyLogin, ContentDailyLogin,
        WatchToEarnRuleData, LuckyWheelRuleData, ContentAdRule, LuckyWheelReward, ContentLuckyWheelReward,
        AdPlacementData, WatchToEarnAdData, EconomyBundleData, EconomyLuckyData, EconomyTruckData, EconomyCharacterData,
        EconomyCompanyDriverData, EconomyCompanyOfficeData, EconomyBoostXPData, EconomyBoostCurrencyData,
        EconomyBoostRepairKitData, EconomyBoostDriverDiscountData, EconomyExperiencePointData, EconomyRegionTicketData,
        EconomyFuelData, EconomyFoodData, EconomyCashData, EconomyPartData, EconomyColouredPartData, EconomyPaintData,
        InventoryCompanyDriverData, InventoryCompanyOfficeData, InventoryCompanyTruckData, InventoryCompanyDriver,
        InventoryCompanyOffice, InventoryCompanyTruck, InventoryCompanyLogo, AzureFunctionError, AzureResponse,
        OwnedItemRequest, NewItemRequest, MissionTimeData, MissionData, ProfileQuickMission, ProfileCareerMission,
        ProfileSpecialMission, CompanyMission, ProfileGeneral, ViolationCount, ProfileGame, ProfileTime,
        ProfileTalentData, ProfileTalent, ProfileAchievementData, ProfileAchievement, ExploredArea, ExploredGrid,
        ProfileExploredMap, CompanyData, ProfileDailyLogin, ProfileVIP, ProfileWatchToEarn, ProfileLuckyWheel,
        ProfileAd, ProfileSocialMediaData, ProfileSocialMedia, VantNews, ProfileNews, ProfileBundleData, ProfileBundle,
        ProfileStatistics, AchievementStatistics, MissionDataRequest, ProfileMissionDataResponse,
        CompanyMissionDataRequest, CompanyMissionDataResponse, CancelMissionDataRequest, CancelMissionDataResponse,
        MissionCompletedDataRequest, MissionCompletedDataResponse, CompanyDriverChangeOfficeDataRequest,
        CompanyDriverChangeTruckDataRequest, CompanyDriverSendJobDataRequest, CompanyDriverDataResponse,
        CompanyDriverClaimRewardDataResponse, CompanyOfficeDataResponse, CompanyOfficeAssignTruckDataRequest,
        CompanyOfficeAssignTruckDataResponse, CompanyTruckDataResponse, CompanyTrucksChangeOfficeDataRequest,
        CompanyTruckChangeOfficeDataResponse, ContentAllCity, ContentAllVillage, CountryCity, RegionCity,
        ContentCityData, VillageCity, ContentVillageCityOld, VillageDistanceOld, ContentVillageDistanceOld, TrailerItem,
        ContentTrailer, TruckSpecData, TruckSpec, ContentTruckSpec, ContentGamePlay, ContentTimeData, VersionCode,
        VersionData, ContentVersion, MissionCurrency, MissionRule, SpecialMissionRule, ContentMissionRule,
        ContentExploredMapRule, ViolationPenalty, Violation, ContentViolationData, CustomizePaintData, CustomizeRimData,
        CustomizeBarData, CustomizeYellowLightData, CustomizeBodyKitData, CustomizeInventoryPaintData,
        CustomizeInventoryRimData, CustomizeDataRequest, CustomizeInventoryDataRequest,
        TruckCustomizeBuyShopListDataRequest, TruckCustomizeInventoryShopListDataRequest, InventoryPartData,
        InventoryColouredPartData, InventoryPaint, InventoryRimFrontLine, InventoryRimFrontCover, InventoryRimFrontHub,
        InventoryRimFrontNut, InventoryRimBackLine, InventoryRimBackCover, InventoryRimBackHub, InventoryRimBackNut,
        InventoryAccessoryConsole, InventoryAccessoryWindow, InventoryAccessoryLeftWindow, InventoryAccessoryWindshield,
        InventoryAccessoryFan, InventoryAccessoryEmoji, InventoryBarHigh, InventoryBarBull, InventoryBarLow,
        InventoryBarMulti, InventoryBarVisor, InventoryWindowTint, InventoryVinyl, InventoryHorn, InventoryYellowLight,
        InventoryBodyKit, FuelCheckDataRequest, FuelCheckDataResponse, BuyUseFuelDataRequest, BuyUseFuelDataResponse,
        FuelFullDataRequest, FuelFullDataResponse, BuyUseFoodDataRequest, BuyUseFoodDataResponse, WashCheckDataRequest,
        WashCheckDataResponse, BuyUseWashDataRequest, BuyUseWashDataResponse, BuyUseTowRequest, BuyUseMenuTowRequest,
        BuyUseMenuTowResponse, BuyUseFastTravelRequest, BuyUseFastTravelResponse, ViolationCheckDataRequest,
        ViolationCheckDataResponse, ModifyItemUsageDataRequest, ModifyItemUsageDataResponse, InventoryBoostData,
        InventoryRegionTicketData, InventoryLuckySpinData, InventoryBoostXP, InventoryBoostCurrency,
        InventoryBoostRepairKit, InventoryBoostDriverDiscount, InventoryExperiencePoint, InventoryBoostNoAds,
        InventoryBoostResetTalent, InventoryRegionTicket, InventoryLuckySpin, InventorySpecialOffer, InventoryProPack,
        InventoryCharacter, InventoryVirtualCurrency, InventoryTruckData, InventoryTruck, PF_LeaderboardData,
        RandomPlayer, RandomPlayerAIRequest, PlayerOnlineInstance, RandomPlayerAIResponse, PlayerTruckRimData,
        PlayerTruckBarBullData, PlayerTruckBarHighData, PlayerTruckBarLowData, PlayerTruckBarMultiData,
        PlayerTruckBarVisorData, PlayerTruckBodyKitData, PlayerTruckWindowTintData, MultiplayerTruck,
        MultiplayerCharacter, MultiplayerTruckCharacterRequest, MultiplayerTruckCharacterResponse, TruckDataResponse,
        TruckDataControlResponse, ProfileDataDefaultRequest, ProfileDataResponse, NewsDataRequest, NewsDataReadRequest,
        FollowUsDataRequest, FollowUsDataResponse, ProfileTalentLevelUpgradeRequest, ProfileTalentResponse,
        ProfileCompanyLogoSelectRequest, ProfileCompanyLogoSelectResponse, ProfileAdDataRequest, ProfileAdDataResponse,
        DailyLoginDataRequest, ProfileDailyLoginDataResponse, OnLoginDataRequest, OnLoginDataResponse,
        DeleteAccountDataRequest, DeleteAccountDataResponse, SignalRConnectionRequest, SignalRConnectionResponse,
        AddFriendResponse, GrantedTruck, GrantedDriver, GrantedBoostXP, GrantedBoostCurrency, GrantedBoostRepairKit,
        GrantedBoostDriverDiscount, ProPackDataCompanyOfficeResponse, BoostCurrencyDefaultDataResponse,
        BoostResetTalentDefaultDataResponse, ExperiencePointDefaultDataResponse, RegionTicketResponse,
        ProPackDefaultDataResponse, LuckyWheelSpinResponse, GrantLuckyItemDataRequest, GrantLuckyItemDataResponse,
        VipFillDataRequest, VipFillDataResponse, DailyLoginClaimDataRequest, DailyLoginClaimDataResponse,
        EconomyDropTable, LuckyDropTableListDataRequest, LuckyDropTableListDataResponse,
        GeneralSettings::CameraSettings, GeneralSettings, DisplaySettings::GeneralSettings,
        DisplaySettings::PerformanceSettings, DisplaySettings::LanguageSettings, DisplaySettings::OtherSettings,
        DisplaySettings, SoundSettings, ControlSettings, wire::TransportError, wire::Nothing, wire::ExecutionError,
        wire::LoginRequest, wire::ContactEmail, wire::LoginReply, wire::LinkRequest, wire::RoomTokenRequest,
        wire::RoomTokenReply, wire::EntityProfile, wire::PlayerName, wire::EmailRequest, wire::PushRequest,
        wire::DataRequest, wire::DataReply, wire::DataWrite, wire::TitleNewsReply, wire::StatisticsRequest,
        wire::Statistic, wire::StatisticsReply, wire::Price, wire::BundleContents, wire::CatalogItem,
        wire::CatalogRequest, wire::CatalogReply, wire::StoreItem, wire::StoreReply, wire::ItemInstance,
        wire::ItemsReply, wire::PurchaseRequest, wire::RedeemRequest, wire::PlacementsRequest, wire::Placement,
        wire::PlacementsReply, wire::AdRequest, wire::AdItem, wire::AdRewardReply, wire::LeaderboardRequest,
        wire::LeaderboardRow, wire::LeaderboardReply, wire::PlayerRequest, wire::AccountInfo, wire::FriendsReply,
        FunctionResponseContext<AzureResponse>, wire::Reply<NoData>, wire::FunctionCall<NoData>,
        wire::FunctionOutcome<NoData>>();
}

}  // namespace
}  // namespace records
