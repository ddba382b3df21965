// What all catalogue records share, and the store entries in which they are sold.
#pragma once

#include <vector>

#include "records/Values.h"
#include "records/player/Item.h"

namespace records {

/// Any catalogue record. Lists that mix kinds hold this; As<EconomyTruck>(record) tells the kind.
struct IEconomyItem {
    virtual ~IEconomyItem() = default;
    /// Empty for amounts of currency.
    virtual std::string_view Id() const { return {}; }
    /// A text key.
    virtual const String& Name() const = 0;
};

template <class Kind>
Shared<Kind> As(const Shared<IEconomyItem>& record) {
    return std::dynamic_pointer_cast<Kind>(record);
}

struct EconomyRecord : IEconomyItem, Item {
    EconomyRecord() = default;
    explicit EconomyRecord(String itemId) : Item{std::move(itemId)} {}
    std::string_view Id() const override { return ItemId; }
};

/// A catalogue record is a display name and a data record, read from the catalogue item's custom data.
#define CATALOGUE_RECORD(Type, Base, name, DataType, data)      \
    struct Type final : Base {                                  \
        using Data = records::DataType;                         \
        using Base::Base;                                       \
        const String& Name() const override { return name; }    \
        const Shared<Data>& GetData() const { return data; }    \
        void SetData(String displayName, Shared<Data> record) { \
            name = std::move(displayName);                      \
            data = std::move(record);                           \
        }                                                       \
                                                                \
        String name = "";                                       \
        Shared<Data> data = New<Data>();                        \
    };

/// Prices by currency code, in the order in which the store lists them.
using PriceMap = Map<uint32_t>;

/// What the player buys: an id and one price.
struct StoreEntry {
    StoreEntry() = default;
    /// Only the first price counts; if its currency is unknown, or there is none, SalePrice is null.
    StoreEntry(String purchaseItemId, const PriceMap& salePriceList);

    String PurchaseItemId = "";
    Shared<VantCurrency> SalePrice = New<VantCurrency>();
};

template <class T>
struct EconomyItem : StoreEntry {
    using Record = T;
    using StoreEntry::StoreEntry;

    void AddEconomyItem(Shared<T> item) { EconomyItemList.push_back(std::move(item)); }
    /// What the entry grants; null when the catalogue lacks the item.
    Shared<T> First() const { return EconomyItemList.empty() ? nullptr : EconomyItemList.front(); }

    std::vector<Shared<T>> EconomyItemList;
};

ENUM(ConsumableType, None, ByConsumeTime, ByAvailability, ConsumeAndAvailability);

struct EconomyBundleData {
    String DefaultProduct = "";  // the product id in the app store, when sold for real money
    records::ConsumableType ConsumableType = ConsumableType::None;
    Shared<VantTimeData> LastConsumeDate = New<VantTimeData>();  // the offer's end, in UTC
    int AvailabilityMinute = 0;
    String FirstFreeItemId = "";
    FIELDS(EconomyBundleData, DefaultProduct, ConsumableType, LastConsumeDate, AvailabilityMinute, FirstFreeItemId)
};

/// Its list holds one record for each item and one for each amount of currency in the bundle.
template <class T>
struct EconomyBundle : EconomyItem<T> {
    using EconomyItem<T>::EconomyItem;

    void SetData(String displayName, String imageUrl, Shared<records::EconomyBundleData> data) {
        DisplayName = std::move(displayName);
        ImageUrl = std::move(imageUrl);
        EconomyBundleData = std::move(data);
    }

    String DisplayName = "";
    String ImageUrl = "";
    Shared<records::EconomyBundleData> EconomyBundleData = New<records::EconomyBundleData>();
};

struct EconomyLuckyData {
    String TableId = "";
    String BigRewardItemId = "";
    FIELDS(EconomyLuckyData, TableId, BigRewardItemId)
};

/// A lucky wheel; its prizes arrive later, with the drop table.
template <class T>
struct EconomyLucky : StoreEntry {
    using StoreEntry::StoreEntry;

    void AddEconomyItem(Shared<T> item) { DropTableItemList.push_back(std::move(item)); }
    void SetData(Shared<EconomyLuckyData> data) { economyLuckyData = std::move(data); }

    std::vector<Shared<T>> DropTableItemList;
    Shared<EconomyLuckyData> economyLuckyData = New<EconomyLuckyData>();
};

}  // namespace records
