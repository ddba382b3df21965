// Title data that tunes progression: levels, talents, upgrades, the company, VIP, calendars, ads and the wheel.
#pragma once

#include "records/Values.h"
#include "records/catalogue/People.h"
#include "records/catalogue/Rewards.h"
#include "records/player/MissionKinds.h"
#include "records/player/Progress.h"

namespace records {
enum class UpgradeType;
}  // namespace records

namespace records {

struct SkillPointRule {
    int Level = 0;
    int Value = 0;  // skill points granted at that level
    FIELDS(SkillPointRule, Level, Value)
};

/// A band of levels: MinValue < level <= MaxValue.
struct LevelRule {
    int MinValue = 0;   // the band covers the levels above this
    int MaxValue = 0;   // up to and including this level
    int Experince = 0;  // experience figure of each level in the band
    FIELDS(LevelRule, MinValue, MaxValue, Experince)
};

struct MultiplierRule {
    int MinValue = 0;
    int MaxValue = 0;
    float Multiplier = 0;  // factor of the band
    FIELDS(MultiplierRule, MinValue, MaxValue, Multiplier)
};

struct MissionExperienceRule {
    records::MissionType MissionType = MissionType::None;
    List<Shared<MultiplierRule>> multiplierRuleList;
    FIELDS(MissionExperienceRule, MissionType, multiplierRuleList)
};

struct TrailerDeliveryBonus {
    records::TrailerDeliveryType TrailerDeliveryType = TrailerDeliveryType::None;
    float CurrencyMultiplier = 0;  // extra currency factor for that quality
    int ExperienceBonus = 0;
    FIELDS(TrailerDeliveryBonus, TrailerDeliveryType, CurrencyMultiplier, ExperienceBonus)
};

/// Key "ExperienceRule".
struct ExperienceRule {
    List<Shared<SkillPointRule>> skillPointRuleList;
    List<Shared<LevelRule>> levelRuleList;
    Shared<MissionExperienceRule> quickMissionExperienceRule = New<MissionExperienceRule>(MissionType::QuickMission);
    Shared<MissionExperienceRule> careerMissionExperienceRule = New<MissionExperienceRule>(MissionType::CareerMission);
    Shared<MissionExperienceRule> specialMissionExperienceRule =
        New<MissionExperienceRule>(MissionType::SpecialMission);
    Shared<MissionExperienceRule> onlineMissionExperienceRule = New<MissionExperienceRule>(MissionType::OnlineMission);
    Shared<MissionExperienceRule> companyMissionExperienceRule =
        New<MissionExperienceRule>(MissionType::CompanyMission);
    List<Shared<TrailerDeliveryBonus>> trailerDeliveryBonusList;
    FIELDS(ExperienceRule, skillPointRuleList, levelRuleList, quickMissionExperienceRule, careerMissionExperienceRule,
           specialMissionExperienceRule, onlineMissionExperienceRule, companyMissionExperienceRule,
           trailerDeliveryBonusList)
};

struct BonusTalent {
    int Level = 0;
    float ExpBonus = 0;
    float PriceBonus = 0;
    FIELDS(BonusTalent, Level, ExpBonus, PriceBonus)
};

struct UpgradeTalent {
    int Level = 0;
    int SkillPoint = 0;  // skill points that the level costs
    FIELDS(UpgradeTalent, Level, SkillPoint)
};

struct WeightTalent {
    int Level = 0;
    int Weight = 0;
    FIELDS(WeightTalent, Level, Weight)
};

struct ContentTalentData {
    String TalentId = "";
    int MaxLevel = 0;
    float Value = 0;  // base value of the talent (the quick-mission prize shown multiplies it)
    TalentType talentType = TalentType::None;
    List<Shared<BonusTalent>> bonusTalentList;
    List<Shared<UpgradeTalent>> upgradeTalentList;
    List<Shared<WeightTalent>> weightTalentList;  // weight factor per level
    FIELDS(ContentTalentData, TalentId, MaxLevel, Value, talentType, bonusTalentList, upgradeTalentList,
           weightTalentList)
};

/// Key "Talent".
struct ContentTalent {
    List<Shared<ContentTalentData>> talentList;
    FIELDS(ContentTalent, talentList)
};

struct AchievementData {
    AchievementType achievementType = AchievementType::None;
    FIELDS(AchievementData, achievementType)
};

/// Key "Achievement".
struct ContentAchievement {
    List<Shared<AchievementData>> achievementDataList;
    FIELDS(ContentAchievement, achievementDataList)
};

struct CharacterSkill {
    CharacterBoostType BoostType = CharacterBoostType::None;  // effect of a playable character's skill
    float Value = 0;
    FIELDS(CharacterSkill, BoostType, Value)
};

/// Key "TruckUpgradeRule", for own and company trucks. A figure is scaled by its multiple raised to the level.
struct TruckUpgradeRule {
    float EngineUpgradeMultiple = 0;
    float TurboUpgradeMultiple = 0;
    float TireUpgradeMultiple = 0;
    float GearboxUpgradeMultiple = 0;
    float SuspensionUpgradeMultiple = 0;
    float FuelTankUpgradeMultiple = 0;
    int MaxUpgradeEngine = 0;
    int MaxUpgradeTurbo = 0;
    int MaxUpgradeTire = 0;
    int MaxUpgradeGearbox = 0;
    int MaxUpgradeSuspension = 0;
    int MaxUpgradeFuelTank = 0;
    List<Shared<UpgradePrice>> UpgradeEngineList;
    List<Shared<UpgradePrice>> UpgradeTurboList;
    List<Shared<UpgradePrice>> UpgradeTireList;
    List<Shared<UpgradePrice>> UpgradeGearboxList;
    List<Shared<UpgradePrice>> UpgradeSuspensionList;
    List<Shared<UpgradePrice>> UpgradeFuelTankList;
    FIELDS(TruckUpgradeRule, EngineUpgradeMultiple, TurboUpgradeMultiple, TireUpgradeMultiple, GearboxUpgradeMultiple,
           SuspensionUpgradeMultiple, FuelTankUpgradeMultiple, MaxUpgradeEngine, MaxUpgradeTurbo, MaxUpgradeTire,
           MaxUpgradeGearbox, MaxUpgradeSuspension, MaxUpgradeFuelTank, UpgradeEngineList, UpgradeTurboList,
           UpgradeTireList, UpgradeGearboxList, UpgradeSuspensionList, UpgradeFuelTankList)

    float Multiple(UpgradeType part) const;
    /// What a model's torque, comfort or tank has become at that level. A missing multiple leaves it as it is.
    int Upgraded(UpgradeType part, int figure, int level) const;
    int MaxLevel(UpgradeType part) const;
    const List<Shared<UpgradePrice>>& Prices(UpgradeType part) const;
};

/// Key "CompanyOfficeRule".
struct CompanyOfficeRule {
    int MaxCompanyOffice = 0;
    List<Shared<UpgradePrice>> UpgradeCompanyOfficeList;
    FIELDS(CompanyOfficeRule, MaxCompanyOffice, UpgradeCompanyOfficeList)
};

struct CompanyDriverBonusData {
    records::DriverBonusType DriverBonusType = DriverBonusType::None;
    float BonusAmount = 0;
    FIELDS(CompanyDriverBonusData, DriverBonusType, BonusAmount)
};

struct CompanyDriverBonus {
    int Level = 0;
    List<Shared<CompanyDriverBonusData>> CompanyDriverBonusDataList;
    FIELDS(CompanyDriverBonus, Level, CompanyDriverBonusDataList)
};

struct CompanyDriverData {
    records::CompanyDriverClassType CompanyDriverClassType = CompanyDriverClassType::NONE;
    int MaxLevel = 0;  // highest driver level of the class
    List<Shared<CompanyDriverBonus>> companyDriverBonusList;
    List<Shared<UpgradePrice>> upgradePriceList;
    FIELDS(CompanyDriverData, CompanyDriverClassType, MaxLevel, companyDriverBonusList, upgradePriceList)
};

/// Key "CompanyDriverRule".
struct CompanyDriverRule {
    List<Shared<CompanyDriverData>> contentCompanyDriverDataList;
    FIELDS(CompanyDriverRule, contentCompanyDriverDataList)
};

struct VIPPrize {
    records::VIPPrizeType VIPPrizeType = VIPPrizeType::Character;
    String ItemId;
    FIELDS(VIPPrize, VIPPrizeType, ItemId)
};

struct VIPRuleData {
    int Level = 0;
    Shared<VantCurrency> fillCurrency = New<VantCurrency>();
    List<Shared<VantCurrency>> prizeCurrencyList;
    List<Shared<VIPPrize>> prizeList;
    FIELDS(VIPRuleData, Level, fillCurrency, prizeCurrencyList, prizeList)
};

/// Key "VipData".
struct ContentVIP {
    int MaxLevel = 0;
    List<Shared<VIPRuleData>> vipRuleDataList;
    FIELDS(ContentVIP, MaxLevel, vipRuleDataList)
};

struct SocialMediaFollowRule {
    records::SocialMediaType SocialMediaType = SocialMediaType::None;
    String Link = "";  // address of the page opened when the player follows
    List<Shared<VantCurrency>> prizeList;
    FIELDS(SocialMediaFollowRule, SocialMediaType, Link, prizeList)
};

/// Key "SocialMediaFollow".
struct ContentSocialMediaFollow {
    List<Shared<SocialMediaFollowRule>> socialMediaFollowRuleList;
    FIELDS(ContentSocialMediaFollow, socialMediaFollowRuleList)
};

struct DailyLoginPrize {
    records::DailyLoginPrizeType DailyLoginPrizeType = DailyLoginPrizeType::None;
    String ItemId;
    FIELDS(DailyLoginPrize, DailyLoginPrizeType, ItemId)
};

struct DailyLoginData {
    int DayCount = 0;
    List<Shared<VantCurrency>> prizeCurrencyList;
    List<Shared<DailyLoginPrize>> prizeList;
    FIELDS(DailyLoginData, DayCount, prizeCurrencyList, prizeList)
};

struct DailyLogin {
    String dailyLoginId = "";
    Shared<VantTimeData> startTime = New<VantTimeData>();  // start of the calendar (UTC)
    Shared<VantTimeData> endTime = New<VantTimeData>();    // end of the calendar (UTC)
    List<Shared<DailyLoginData>> dailyLoginDataList;
    FIELDS(DailyLogin, dailyLoginId, startTime, endTime, dailyLoginDataList)
};

/// Key "DailyLogin".
struct ContentDailyLogin {
    String activeDailyLoginId = "";  // id of the calendar in force
    List<Shared<DailyLogin>> dailyLoginList;
    FIELDS(ContentDailyLogin, activeDailyLoginId, dailyLoginList)

    /// The calendar in force, or null.
    Shared<DailyLogin> Active() const;
};

struct WatchToEarnRuleData {
    int AdResetMinute = 0;
    FIELDS(WatchToEarnRuleData, AdResetMinute)
};

struct LuckyWheelRuleData {
    int AdResetMinute = 0;
    FIELDS(LuckyWheelRuleData, AdResetMinute)
};

/// Key "AdRule".
struct ContentAdRule {
    Shared<records::WatchToEarnRuleData> WatchToEarnRuleData = New<records::WatchToEarnRuleData>();
    Shared<records::LuckyWheelRuleData> LuckyWheelRuleData = New<records::LuckyWheelRuleData>();
    FIELDS(ContentAdRule, WatchToEarnRuleData, LuckyWheelRuleData)
};

struct LuckyWheelReward {
    String PlacementName = "";    // ad placement that this wheel belongs to
    List<String> RewardItemList;  // item ids on the wheel's segments
    String BigRewardItemId = "";  // item id of the big prize
    List<int> ChanceList;         // of each segment, as shares of their sum
    String InsteadOfOwned = "";   // the item that whoever has the one drawn already gets
    FIELDS(LuckyWheelReward, PlacementName, RewardItemList, BigRewardItemId, ChanceList, InsteadOfOwned)
};

/// Key "LuckyWheelReward".
struct ContentLuckyWheelReward {
    List<Shared<LuckyWheelReward>> LuckyWheelRewardList;
    FIELDS(ContentLuckyWheelReward, LuckyWheelRewardList)
};

/// One place where a rewarded ad is offered. Built by the client, never sent.
struct AdPlacementData {
    int Index = 0;
    String PlacementName = "";
    String PlacementId = "";
    String RewardId = "";
    String RewardName = "";
    records::AdState AdState = AdState::Passed;
    records::AdType AdType = AdType::None;
    FIELDS(AdPlacementData, Index, PlacementName, PlacementId, RewardId, RewardName, AdState, AdType)
};

/// The ladder of watch-to-earn ads.
struct WatchToEarnAdData {
    List<Shared<AdPlacementData>> adPlacementDataList;
    FIELDS(WatchToEarnAdData, adPlacementDataList)
};

}  // namespace records
