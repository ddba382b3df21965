// The catalogue and its stores, as typed entries; and buying from them for game money.
//
//   Stores.h                        the table of the stores
//   PF_Economy, CatalogueMapping    loads them, and turns the backend's items into records
//   Purchases, GrantedItems         buys, and what follows when the player gets something new
//   PF_Content, PF_Ad               title data, and what rewarded ads pay
#pragma once

#include <unordered_map>

#include "game/backend/PlayFabManager.h"
#include "game/economy/Stores.h"
#include "records/calls/BackendCall.h"
#include "records/calls/Wire.h"
#include "records/player/Inventory.h"

namespace game {

class PF_Economy final : public BackendService {
public:
    /// Loads the catalogue, then the stores. A second call does nothing.
    void Init();

    /// The first of that id, or null.
    const wire::CatalogItem* FindCatalogItem(std::string_view itemId) const;
    /// An ad's reward names no classes: the catalogue gives them. Items that it lacks are left out.
    List<wire::ItemInstance> AsInstances(const List<wire::AdItem>& granted) const;

    // These add the record of a catalogue item's class to an entry. A class that has no place there adds nothing.
    void MapIEconomyItemHelper(EconomyItem<IEconomyItem>& entry, const wire::CatalogItem& item) const;
    void MapIEconomyItemHelper(EconomyLucky<IEconomyItem>& entry, std::string_view itemId) const;
    void MapIEconomyBoostHelper(EconomyItem<IEconomyItem>& entry, const wire::CatalogItem& item) const;
    void MapIEconomyCurrencyHelper(EconomyItem<IEconomyItem>& entry, const wire::CatalogItem& item,
                                   const wire::Price& money) const;

    void PurchaseItem(const std::string& purchaseItemId, const VantCurrency& price);
    /// For each purchase that the app store reports as completed, also one told again. The store is told of the
    /// delivery; after a failure it keeps the receipt and reports it at its next start, so no payment is lost.
    void RedeemPurchase(const wire::RedeemRequest& request, AskedBy who, std::function<void(bool delivered)> onEnd);
    /// Empty for truck parts and the wash, which have their own calls, and for unknown ids.
    std::string FindStoreId(std::string_view purchaseItemId) const;
    /// Everything that follows when items are paid for, with game money or real.
    void TakePurchasedItems(const List<wire::ItemInstance>& items);
    /// Takes a price off the cached balance.
    void VirtualCurrencyChanged(const VantCurrency& price);
    void VirtualCurrencyAdded(const InventoryVirtualCurrency& added);

    /// Loads the bundles and special offers anew.
    void RefreshBundle();
    /// Drops the offers whose time is over.
    void RefreshBundleTime();

    List<wire::CatalogItem> currentCatalog;

#define STORE(wave, id, Cache, cache, map, ready) Cache cache;
    ECONOMY_STORES(STORE)
#undef STORE

private:
    using Mapping = void (PF_Economy::*)(const wire::StoreReply&);

    Routine InitAll();
    void GetCatalogItems();
    void GetStoreItem(const char* storeId, std::function<void(wire::StoreReply&)> onAnswer);
    void InventoryChanged(const List<wire::ItemInstance>& items);

#define STORE(wave, id, Cache, cache, map, ready) \
    void map(const wire::StoreReply& store);      \
    bool ready = false;
    ECONOMY_STORES(STORE)
#undef STORE

    std::unordered_map<std::string_view, const wire::CatalogItem*> catalogueIndex;
    bool started = false;
    bool catalogReady = false;
    int refreshCount = 0;
};

/// Of all records that a store sells.
template <class T>
std::vector<std::string> IdsIn(const ItemList<T>& store) {
    std::vector<std::string> ids;
    for (const auto& entry : store)
        if (const Shared<T> record = entry->First()) ids.push_back(record->ItemId);
    return ids;
}

/// The first record that a store sells and that passes the test, or null.
template <class T>
Shared<T> FindRecord(const ItemList<T>& store, const auto& passes) {
    for (const auto& entry : store) {
        if (const Shared<T> record = entry->First(); record && passes(*record)) return record;
    }
    return nullptr;
}

/// The same by its item id: the model of an owned truck, the colour of an owned paint.
template <class T>
Shared<T> FindItem(const ItemList<T>& store, std::string_view itemId) {
    return FindRecord(store, [&](const T& record) { return record.Id() == itemId; });
}

}  // namespace game
