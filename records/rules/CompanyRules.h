// What a company may do, and at what price. Its screens ask here before they send, and the backend before it acts.
#pragma once

#include <algorithm>

#include "records/catalogue/Catalogue.h"
#include "records/catalogue/ContentRules.h"
#include "records/catalogue/ContentWorld.h"
#include "records/player/CompanyItems.h"
#include "records/rules/Pay.h"

namespace records {

/// An office holds as many drivers, and as many trucks, as its level says.
inline bool HasRoom(const InventoryCompanyOfficeData& office, size_t occupants) {
    return int(occupants) < office.OfficeLevel;
}

/// From sending to claiming, nothing about a driver changes, and their truck stays where it is.
inline bool IsOnAJob(const InventoryCompanyDriverData& driver) { return driver.DriverStatus == DriverStatus::ROAD; }
inline bool HasTruck(const InventoryCompanyDriverData& driver) { return !driver.TruckInstanceId.IsNullOrEmpty(); }

/// The job is over, and its pay waits to be claimed.
inline bool IsBack(const InventoryCompanyDriverData& driver, DateTime now) {
    const std::optional<DateTime> end = IsOnAJob(driver) ? driver.JobEnd() : std::nullopt;
    return end && now >= *end;
}

inline bool IsBuiltFor(const EconomyTruckData& model, RegionType region) {
    return std::ranges::count(model.RegionTypeList, region) > 0;
}

/// Before the bonuses of driver and truck.
inline VantCurrency BaseJobPay(const MissionCurrency& rate, int distanceMeter) {
    return {rate.CurrencyCode, uint32_t(float(distanceMeter) * rate.CurrencyMultiplier)};
}

/// Null for a class without a rule.
inline Shared<CompanyDriverData> RuleOfClass(const CompanyDriverRule& rules, CompanyDriverClassType type) {
    return FirstWhere(rules.contentCompanyDriverDataList,
                      [type](const CompanyDriverData& rule) { return rule.CompanyDriverClassType == type; });
}

/// What a driver of that level adds to a job. Empty where the rule names nothing.
inline List<Shared<CompanyDriverBonusData>> BonusesAt(const CompanyDriverData& rule, int level) {
    const auto entry =
        FirstWhere(rule.companyDriverBonusList, [level](const CompanyDriverBonus& at) { return at.Level == level; });
    return entry ? entry->CompanyDriverBonusDataList : List<Shared<CompanyDriverBonusData>>();
}

inline float BonusAt(const CompanyDriverData& rule, int level, DriverBonusType type) {
    const auto bonus = FirstWhere(BonusesAt(rule, level),
                                  [type](const CompanyDriverBonusData& each) { return each.DriverBonusType == type; });
    return bonus ? bonus->BonusAmount : 0;
}

/// Of each part of a company truck.
constexpr float GainPerTruckLevel = 0.02f;

/// The same for each part, and less than for the player's own truck: these levels have to pay for themselves.
inline std::optional<VantCurrency> PriceOfCompanyTruckLevel(const TruckUpgradeRule& rule, UpgradeType part, int level) {
    constexpr uint32_t Prices[] = {300, 600, 1200, 2400, 4800};
    if (level < 1 || level > std::min<int>(rule.MaxLevel(part), std::size(Prices))) return {};
    return VantCurrency{CurrencyCode::CM, Prices[level - 1]};
}

/// From leaving to coming back, in real time. Engine and turbo help the driver along.
inline std::chrono::seconds JobDuration(int distanceMeter, float speedBonus, const InventoryCompanyTruckData& truck) {
    constexpr float MinutesPerKilometre = 1.2f, ShortestJobMinutes = 10;
    const float plain = std::max(ShortestJobMinutes, float(distanceMeter / 1000) * MinutesPerKilometre);
    const float byTruck = 1 - GainPerTruckLevel * float(truck.EngineLevel + truck.TurboLevel);
    const std::chrono::duration<float, std::chrono::minutes::period> whole(plain * (1 - speedBonus) * byTruck);
    return std::chrono::round<std::chrono::seconds>(whole);
}

/// What comes on top of the base pay. The truck's other four parts add to the driver's own bonus.
inline int JobBonus(int basePay, float completeBonus, const InventoryCompanyTruckData& truck) {
    const int levels = truck.TireLevel + truck.GearboxLevel + truck.SuspensionLevel + truck.FuelTankLevel;
    return ShareOf(basePay, completeBonus + GainPerTruckLevel * float(levels));
}

/// What it costs to reach a level. None above the highest, and where the list names none.
inline std::optional<VantCurrency> PriceOfLevel(const List<Shared<UpgradePrice>>& prices, int level, int highest) {
    const auto entry = FirstWhere(prices, [level](const UpgradePrice& price) { return price.Level == level; });
    if (!entry || !entry->vantCurrency || level > highest) return {};
    return *entry->vantCurrency;
}

/// A training voucher is kept for a level that costs diamonds.
inline bool TakesVoucher(const VantCurrency& levelPrice) { return levelPrice.CurrencyCode == CurrencyCode::DM; }

inline VantCurrency WithVoucher(VantCurrency levelPrice, const EconomyBoostDriverDiscountData& voucher) {
    constexpr uint32_t LargestDiscount = 90;  // diamonds
    levelPrice.Amount -= std::min(uint32_t(float(levelPrice.Amount) * voucher.DriverDiscountBonus), LargestDiscount);
    return levelPrice;
}

}  // namespace records
