// What a player owns besides trucks, parts and the company: characters, boosts, tickets, spins and money.
#pragma once

#include "records/Values.h"
#include "records/catalogue/Places.h"
#include "records/player/OwnedRecord.h"

namespace records {

struct InventoryBoostData {
    InventoryBoostData() = default;
    InventoryBoostData(std::optional<int> remainingUses, Shared<VantTimeData> expiration)
        : RemainingUses(remainingUses), Expiration(std::move(expiration)) {}
    /// Boosts keep nothing in their custom data: uses and expiration stay unknown.
    explicit InventoryBoostData(const CustomDataMap&) : InventoryBoostData(std::nullopt, nullptr) {}

    std::optional<int> RemainingUses = 0;
    Shared<VantTimeData> Expiration = New<VantTimeData>();  // UTC
    FIELDS(InventoryBoostData, RemainingUses, Expiration)
};

using InventoryBoostXPData = InventoryBoostData;
using InventoryBoostCurrencyData = InventoryBoostData;
using InventoryBoostRepairKitData = InventoryBoostData;
using InventoryBoostDriverDiscountData = InventoryBoostData;

using InventoryBoostNoAdsData = NoData;
using InventoryBoostResetTalentData = NoData;
using InventorySpecialOfferData = NoData;
using InventoryProPackData = NoData;

struct InventoryRegionTicketData {
    InventoryRegionTicketData() = default;
    explicit InventoryRegionTicketData(const CustomDataMap& customData);

    records::RegionType RegionType = RegionType::None;
    FIELDS(InventoryRegionTicketData, RegionType)
};

struct InventoryLuckySpinData {
    InventoryLuckySpinData() = default;
    /// Throws CustomDataError when the count is no whole number.
    explicit InventoryLuckySpinData(const CustomDataMap& customData);

    int RemainingUsage = 0;
    FIELDS(InventoryLuckySpinData, RemainingUsage)
};

OWNED_RECORD(InventoryBoostXP, InventoryBoostXPName, InventoryBoostXPData, inventoryBoostXPData)
OWNED_RECORD(InventoryBoostCurrency, InventoryBoostCurrencyName, InventoryBoostCurrencyData, inventoryBoostCurrencyData)
OWNED_RECORD(InventoryBoostRepairKit, InventoryBoostRepairKitName, InventoryBoostRepairKitData,
             inventoryBoostRepairKitData)
OWNED_RECORD(InventoryBoostDriverDiscount, InventoryBoostDriverDiscountName, InventoryBoostDriverDiscountData,
             inventoryBoostDriverDiscountData)
OWNED_RECORD(InventoryExperiencePoint, InventoryExperiencePointName, InventoryBoostDriverDiscountData,
             inventoryBoostDriverDiscountData)
OWNED_RECORD(InventoryBoostNoAds, InventoryNoAdsName, InventoryBoostNoAdsData, inventoryBoostNoAdsData)
OWNED_RECORD(InventoryBoostResetTalent, InventoryResetTalentName, InventoryBoostResetTalentData,
             inventoryBoostResetTalentData)
OWNED_RECORD(InventoryRegionTicket, InventoryRegionTicketName, InventoryRegionTicketData, InventoryRegionTicketData)
OWNED_RECORD(InventoryLuckySpin, InventoryLuckySpinName, InventoryLuckySpinData, InventoryLuckySpinData)
OWNED_RECORD(InventorySpecialOffer, InventorySpecialOfferName, InventorySpecialOfferData, inventorySpecialOfferData)
OWNED_RECORD(InventoryProPack, InventoryProPackName, InventoryProPackData, inventoryProPackNameData)

struct InventoryCharacter : InventoryItem {
    InventoryCharacter() = default;
    InventoryCharacter(String itemId, String itemInstance)
        : InventoryItem{{std::move(itemId)}, std::move(itemInstance)} {}

    FIELDS(InventoryCharacter, ItemId, ItemInstanceId)
};

/// The player's balances.
struct InventoryVirtualCurrency {
    int CashCount = 0;
    int DiamondCount = 0;
    int TruckCoinCount = 0;
    FIELDS(InventoryVirtualCurrency, CashCount, DiamondCount, TruckCoinCount)

    /// 0 for real money and for no currency.
    int Count(CurrencyCode currency) const;
    /// Stops at the limits of a count instead of wrapping around. Real money has no balance.
    void Add(CurrencyCode currency, int64_t amount);
    /// Compares a price with the balance of its own currency.
    bool CanAfford(const VantCurrency& price) const { return Count(price.CurrencyCode) >= int64_t{price.Amount}; }

    bool operator==(const InventoryVirtualCurrency&) const = default;
    InventoryVirtualCurrency operator+(const InventoryVirtualCurrency& other) const;
};

}  // namespace records
