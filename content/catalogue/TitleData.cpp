// The rules that client and backend both go by.
#include "content/catalogue/Catalogue.h"
#include "content/catalogue/items/ItemRows.h"
#include "server/Content.h"

namespace content {
namespace {

template <class T>
List<Shared<T>> Rows(std::initializer_list<T> rows) {
    List<Shared<T>> list;
    for (const T& row : rows) list.push_back(New<T>(row));
    return list;
}

List<Shared<UpgradePrice>> Prices(CurrencyCode code, std::initializer_list<uint32_t> amounts, int firstLevel = 1) {
    List<Shared<UpgradePrice>> prices;
    for (const uint32_t amount : amounts)
        prices.push_back(New<UpgradePrice>(firstLevel + int(prices.size()), New<VantCurrency>(code, amount)));
    return prices;
}

/// Experience for each metre, by the mission's length in kilometres.
List<Shared<MultiplierRule>> ByLength(float upTo50, float upTo100, float longer) {
    return Rows<MultiplierRule>({{0, 50, upTo50}, {51, 100, upTo100}, {101, 9999, longer}});
}

ExperienceRule Experience() {
    ExperienceRule rule;
    for (int level = 1; level <= 50; ++level)
        if (level <= 20 || level % 2 == 0) rule.skillPointRuleList.push_back(New<SkillPointRule>(level, 1));
    rule.levelRuleList = Rows<LevelRule>({{0, 20, 500}, {20, 50, 250}, {50, 60, 500}, {60, 80, 250}, {80, 100, 500}});
    rule.quickMissionExperienceRule->multiplierRuleList = ByLength(0.0002f, 0.0002f, 0.0002f);
    rule.careerMissionExperienceRule->multiplierRuleList = ByLength(0.001f, 0.002f, 0.002f);
    rule.onlineMissionExperienceRule->multiplierRuleList = ByLength(0.0015f, 0.003f, 0.003f);
    rule.specialMissionExperienceRule->multiplierRuleList = ByLength(0.002f, 0.003f, 0.003f);
    rule.companyMissionExperienceRule->multiplierRuleList = ByLength(0.0001f, 0.0001f, 0.0001f);
    rule.trailerDeliveryBonusList = Rows<TrailerDeliveryBonus>(
        {{TrailerDeliveryType::Fast, 0}, {TrailerDeliveryType::Close, 0.15f}, {TrailerDeliveryType::Full, 0.3f}});
    return rule;
}

ContentTalent Talents() {
    using enum TalentType;
    constexpr int top = 6;
    ContentTalent talents{Rows<ContentTalentData>({{"talent_raw_material", top, 0.41f, RawMaterial},
                                                   {"talent_hazardous_material", top, 0.53f, HazardousMaterial},
                                                   {"talent_heavy_lift", top, 0.65f, HeavyLift},
                                                   {"talent_construction_product", top, 0.79f, ConstructionProduct},
                                                   {"talent_luxury_transportation", top, 0.89f, LuxuryTransportation},
                                                   {"talent_military_equipment", top, 1.04f, MilitaryEquipment}})};
    for (const Shared<ContentTalentData>& talent : talents.talentList) {
        // level, experience, price
        talent->bonusTalentList = Rows<BonusTalent>(
            {{1, 0, 0}, {2, 0, 0.05f}, {3, 0, 0.1f}, {4, 0, 0.15f}, {5, 0.05f, 0.15f}, {6, 0.1f, 0.2f}});
        talent->weightTalentList = Rows<WeightTalent>({{0, 9}, {1, 10}, {2, 11}, {3, 12}, {4, 13}, {5, 14}, {6, 15}});
        for (int level = 1; level <= top; ++level) talent->upgradeTalentList.push_back(New<UpgradeTalent>(level, 1));
    }
    return talents;
}

ContentAchievement Achievements() {
    ContentAchievement all;
    for (const AchievementType type : ValuesOf<AchievementType>())
        if (type != AchievementType::None) all.achievementDataList.push_back(New<AchievementData>(type));
    return all;
}

TruckUpgradeRule TruckUpgrades() {
    const auto tripling = [](uint32_t first) {
        return Prices(CurrencyCode::CM, {first, 3 * first, 9 * first, 27 * first, 81 * first});
    };
    // clang-format off
    //      engine          turbo           tires           gearbox         suspension      tank
    return {1.03f,          1.02f,          1.1f,           1.1f,           1.01f,          1.15f,
            5,              5,              5,              5,              5,              5,
            tripling(5000), tripling(4000), tripling(2000), tripling(3000), tripling(4000), tripling(2000)};
    // clang-format on
}

struct DriverLevel {
    float pay, speed, experience, truckCoins;
};

Shared<CompanyDriverData> DriverClass(CompanyDriverClassType type, std::vector<DriverLevel> levels,
                                      List<Shared<UpgradePrice>> prices) {
    using enum DriverBonusType;
    CompanyDriverData made{type, int(levels.size()), {}, std::move(prices)};
    levels.insert(levels.begin(), DriverLevel());
    for (const DriverLevel& level : levels)
        made.companyDriverBonusList.push_back(
            New<CompanyDriverBonus>(int(made.companyDriverBonusList.size()),
                                    Rows<CompanyDriverBonusData>({{CompleteBonus, level.pay},
                                                                  {SpeedBonus, level.speed},
                                                                  {ExpBonus, level.experience},
                                                                  {TruckCoinBonus, level.truckCoins}})));
    return New<CompanyDriverData>(made);
}

CompanyDriverRule DriverClasses() {
    using enum CompanyDriverClassType;
    constexpr CurrencyCode cash = CurrencyCode::CM, diamonds = CurrencyCode::DM;
    // clang-format off
    return {{
        DriverClass(C,  {{.05, .05},         {.09, .07},         {.13, .09},         {.17, .11},         {.21, .13}},
                    Prices(cash, {400, 400, 400, 400, 400})),
        DriverClass(B,  {{.10, .10},         {.14, .12},         {.18, .14},         {.22, .16},         {.26, .18}},
                    Prices(cash, {900, 800, 800, 800, 800})),
        DriverClass(A,  {{.15, .15, .05},    {.19, .17, .07},    {.23, .19, .09},    {.27, .21, .11},    {.31, .23, .13}},
                    Prices(cash, {1500, 800, 800, 800, 800})),
        DriverClass(S,  {{.20, .20, .10},    {.24, .22, .12},    {.28, .24, .14},    {.32, .26, .16},    {.36, .28, .20}},
                    Prices(diamonds, {50, 100, 150, 200, 250})),
        DriverClass(SP, {{.25, .25, .15, 1}, {.30, .30, .17, 3}, {.35, .35, .19, 5}, {.40, .40, .21, 7}, {.5, .5, .3, 10}},
                    Prices(diamonds, {300, 450, 600, 800, 1000})),
    }};
    // clang-format on
}

ContentVIP VipLevels() {
    const std::map<int, VIPPrize> prizes = {{3, {VIPPrizeType::CompanyDriver, "driver_henry_berry_008"}},
                                            {5, {VIPPrizeType::CompanyDriver, "driver_quinn_rudd_000"}},
                                            {8, {VIPPrizeType::CompanyDriver, "driver_will_ashby_022"}},
                                            {10, {VIPPrizeType::Truck, "truck_volvo_fm_006"}}};
    ContentVIP vip;
    for (const uint32_t fill : {100, 150, 250, 550, 750, 1000, 1250, 1500, 1750, 2000}) {
        const auto level = New<VIPRuleData>(++vip.MaxLevel, New<VantCurrency>(Diamonds(fill)), Rows({Cash(50'000)}));
        if (prizes.contains(level->Level)) level->prizeList = Rows({prizes.at(level->Level)});
        vip.vipRuleDataList.push_back(level);
    }
    return vip;
}

/// The addresses are a deployment's own; the backend is handed them.
ContentSocialMediaFollow FollowPrizes() {
    ContentSocialMediaFollow follow;
    for (const SocialMediaType platform : ValuesOf<SocialMediaType>())
        if (platform != SocialMediaType::None)
            follow.socialMediaFollowRuleList.push_back(New<SocialMediaFollowRule>(platform, "", Rows({Diamonds(10)})));
    return follow;
}

ContentDailyLogin Calendar() {
    using Type = DailyLoginPrizeType;
    const DailyLoginPrize xp{Type::BoostXP, "boost_xp_30_000"}, bigXp{Type::BoostXP, "boost_xp_60_001"};
    const DailyLoginPrize pay{Type::BoostCurrency, "boost_currency_30_000"},
        bigPay{Type::BoostCurrency, "boost_currency_60_001"};
    const DailyLoginPrize repairKit{Type::BoostRepairKit, "boost_repair_kit_000"};
    const DailyLoginPrize discount{Type::BoostDriverDiscount, "boost_driver_discount_000"};
    const DailyLoginPrize truck{Type::Truck, "truck_mercedes_axor_classic_009"};
    // clang-format off
    const std::variant<VantCurrency, DailyLoginPrize> prizes[] = {
        Cash(12'500), xp,        TruckCoins(50),  pay,   Cash(5000),   repairKit, Diamonds(10),
        Cash(7500),   discount,  TruckCoins(60),  xp,    Cash(8000),   pay,       Diamonds(15),
        Cash(9000),   repairKit, TruckCoins(75),  bigXp, Cash(10'000), bigPay,    Diamonds(20),
        Cash(11'000), discount,  TruckCoins(100), bigXp, Cash(15'000), bigPay,    truck};
    // clang-format on
    DailyLogin first{"daily_login_20260105", New<VantTimeData>(0.0f, 5, 1, 2026), New<VantTimeData>(0.0f, 2, 2, 2026)};
    for (const auto& prize : prizes) {
        const auto day = New<DailyLoginData>(int(first.dailyLoginDataList.size()) + 1);
        if (const auto* money = std::get_if<VantCurrency>(&prize)) day->prizeCurrencyList = Rows({*money});
        if (const auto* item = std::get_if<DailyLoginPrize>(&prize)) day->prizeList = Rows({*item});
        first.dailyLoginDataList.push_back(day);
    }
    return {first.dailyLoginId, Rows({first})};
}

ContentLuckyWheelReward Wheel(const server::Economy& economy) {
    LuckyWheelReward wheel{.PlacementName = "lucky_wheel_android",
                           .BigRewardItemId = "truck_mercedes_axor_formula_010"};
    for (const server::WheelSector& sector : economy.wheel) wheel.RewardItemList.push_back(sector.itemId);
    return {Rows({wheel})};
}

ContentTrailer Trailers() {
    ContentTrailer trailers;
    for (const ItemRow& row : ItemRowsOfClass("Trailer")) {
        const int level = int(row.Number("TalentLevel"));
        trailers.trailerItemList.push_back(
            New<TrailerItem>(row["id"], ValueNamed<TalentType>(row["talentType"], row.where), level, 10 + 2 * level));
    }
    return trailers;
}

ContentTruckSpec TruckSpecs() {
    ContentTruckSpec specs;
    for (const ItemRow& row : ItemRowsOfClass("Truck")) {
        if (!row["items"].empty()) continue;
        const auto whole = [&](std::string_view column) { return int(row.Number(column)); };
        const TruckSpecData data{whole("Wheelbase"), whole("Transmission"), row["Axles"], whole("Lenght"),
                                 whole("Height"),    whole("Width"),        row["MadeIn"]};
        specs.truckSpecList.push_back(New<TruckSpec>(row["id"], New<TruckSpecData>(data)));
    }
    return specs;
}

constexpr ContentGamePlay gamePlay{.AutoSaveTimeSec = 60,
                                   .HungerRatePerMinute = 2.5f,
                                   .SleepRatePerMinute = 1.6f,
                                   .ToiletRatePerMinute = 2,
                                   .DirtRatePerMinute = 0.2f,
                                   .MaksHungerRate = 100,
                                   .MaksSleepRate = 100,
                                   .MaksToiletRate = 100,
                                   .MaksDirtRate = 10,
                                   .MissionCancelMultiplier = 0.2f,
                                   .LiterForMeter = 0.000085f};

ContentMissionRule Missions() {
    using enum CurrencyCode;
    ContentMissionRule rule{.quickMissionCurrencyList = Rows<MissionCurrency>({{CM, 0.0003f}}),
                            .careerMissionCurrencyList = Rows<MissionCurrency>({{CM, 0.001f}}),
                            .specialMissionCurrencyList = Rows<MissionCurrency>({{CM, 0.001f}}),
                            .onlineMissionCurrencyList = Rows<MissionCurrency>({{CM, 0.0015f}, {TC, 0.00001f}}),
                            .companyMissionCurrencyList = Rows<MissionCurrency>({{CM, 0.001f}})};
    rule.quickMissionRuleList = rule.careerMissionRuleList = rule.onlineMissionRuleList = rule.companyMissionRuleList =
        Rows<MissionRule>({{0, 10, 500'000}, {10, 20, 1'000'000}, {20, 30, 5'000'000}, {30, 100, 10'000'000}});
    for (const SpecialRoadType road : ValuesOf<SpecialRoadType>())
        if (road != SpecialRoadType::None)
            rule.specialMissionRuleList.push_back(New<SpecialMissionRule>(NameOf(road), 0));
    return rule;
}

ContentViolationData Fines() {
    const auto fine = [](Violation& offence, std::initializer_list<uint32_t> byRepeat) {
        for (const uint32_t amount : byRepeat)
            offence.violationPenaltyList.push_back(
                New<ViolationPenalty>(int(offence.violationPenaltyList.size()) + 1, New<VantCurrency>(Cash(amount))));
    };
    ContentViolationData fines;
    fine(*fines.redLightViolation, {450, 550, 750, 1050, 1450});
    fine(*fines.accidentViolation, {1000, 1100, 1300, 1600, 2000});
    fine(*fines.highSpeedViolation, {250, 350, 550, 850, 1250});
    fine(*fines.sleeplessViolation, {1000});
    fine(*fines.hungerViolation, {500});
    fine(*fines.toiletViolation, {500});
    return fines;
}

}  // namespace

void AddTitleData(server::BakedContent& baked) {
    server::TitleData& title = baked.title;
    title.ExperienceRule = Experience();
    title.Talent = Talents();
    title.Achievement = Achievements();
    title.TruckUpgradeRule = TruckUpgrades();
    title.CompanyOfficeRule = {5, Prices(CurrencyCode::CM, {18'000, 20'000, 22'000, 24'000}, 2)};
    title.CompanyDriverRule = DriverClasses();
    title.VipData = VipLevels();
    title.SocialMediaFollow = FollowPrizes();
    title.DailyLogin = Calendar();
    title.AdRule = {New<WatchToEarnRuleData>(30), New<LuckyWheelRuleData>(45)};
    title.LuckyWheelReward = Wheel(baked.economy);
    title.TrailerData = Trailers();
    title.TruckSpec = TruckSpecs();
    title.GamePlayData = gamePlay;
    title.TimeData = {.DayLengthInMinutes = 48, .SunsetTime = 20, .SunriseTime = 6};
    title.MissionRuleData = Missions();
    title.ViolationData = Fines();
}

}  // namespace content
