#include "records/player/Inventory.h"

#include <algorithm>
#include <climits>

#include "records/player/CustomData.h"

namespace records {

namespace {

int InventoryVirtualCurrency::* CounterOf(CurrencyCode currency) {
    switch (currency) {
        case CurrencyCode::CM: return &InventoryVirtualCurrency::CashCount;
        case CurrencyCode::DM: return &InventoryVirtualCurrency::DiamondCount;
        case CurrencyCode::TC: return &InventoryVirtualCurrency::TruckCoinCount;
        default: return nullptr;
    }
}

}  // namespace

InventoryRegionTicketData::InventoryRegionTicketData(const CustomDataMap& customData) {
    custom::Read(customData, "RegionType", RegionType);
}

InventoryLuckySpinData::InventoryLuckySpinData(const CustomDataMap& customData)
    : RemainingUsage(custom::ReadStrictly(customData, "RemainingCount")) {}

int InventoryVirtualCurrency::Count(CurrencyCode currency) const {
    const auto counter = CounterOf(currency);
    return counter ? this->*counter : 0;
}

void InventoryVirtualCurrency::Add(CurrencyCode currency, int64_t amount) {
    if (const auto counter = CounterOf(currency)) {
        this->*counter = static_cast<int>(std::clamp<int64_t>(this->*counter + amount, INT_MIN, INT_MAX));
    }
}

InventoryVirtualCurrency InventoryVirtualCurrency::operator+(const InventoryVirtualCurrency& other) const {
    InventoryVirtualCurrency sum = *this;
    for (CurrencyCode currency : {CurrencyCode::CM, CurrencyCode::DM, CurrencyCode::TC})
        sum.Add(currency, other.Count(currency));
    return sum;
}

}  // namespace records
