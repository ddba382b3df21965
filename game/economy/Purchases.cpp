// How PF_Economy buys for game money, and fetches what was paid for in the app store.

#include "engine/device/kits/Kits.h"
#include "game/backend/caches/PF_Company.h"
#include "game/backend/caches/PF_Inventory.h"
#include "game/backend/caches/PF_Profile.h"
#include "game/backend/wire/CatchUp.h"
#include "game/cloudfunctions/PF_Azure.h"
#include "game/core/events/PlayFab.h"
#include "game/core/events/UIMenu.h"
#include "game/economy/GrantedItems.h"
#include "game/economy/PF_Economy.h"
#include "records/calls/Calls.h"
#include "records/calls/Ordered.h"

namespace game {

using namespace Vant::Events;

namespace {

template <class Entry>
bool Sells(const std::vector<Shared<Entry>>& store, std::string_view itemId) {
    return std::ranges::any_of(store, [&](const Shared<Entry>& entry) { return entry->PurchaseItemId == itemId; });
}

template <class T>
bool Sells(const SingleItem<T>& store, std::string_view itemId) {
    return !std::is_same_v<T, EconomyWash> && !itemId.empty() && store->PurchaseItemId == itemId;
}

constexpr bool IsWaveOfParts(int wave) { return wave >= 2 && wave <= 7; }

// A receipt that is told again brings the first reply again. New spins come under the id of the stack that they join.
bool WasDelivered(const wire::ItemInstance& item) {
    return item.ItemClass != "LuckyWheelSpin" &&
           (GetPfInventory().Holds(item.ItemInstanceId) || GetPfCompany().Holds(item.ItemInstanceId));
}

/// What follows once bought goods are in the caches, whether a reply brought them or they were found after a lost one.
void Welcome(const List<wire::ItemInstance>& items) {
    GetPfProfile().MapSelected(items);
    SetDefaultCustomData(items, GrantSource::Purchase);
    OnInventoryChanged(items, GrantSource::Purchase);
}

/// The backend has closed it; its card goes at once.
void TakeOffSale(PF_Economy& economy, std::string_view itemId) {
    const auto isBought = [itemId](const auto& offer) { return offer->PurchaseItemId == itemId; };
    if (std::erase_if(economy.bundleList, isBought) + std::erase_if(economy.specialOfferList, isBought) > 0)
        GetPfProfile().RefreshBundleTime();
}

}  // namespace

std::string PF_Economy::FindStoreId(std::string_view purchaseItemId) const {
#define STORE(wave, id, Cache, cache, map, ready) \
    if (!IsWaveOfParts(wave) && Sells(cache, purchaseItemId)) return id;
    ECONOMY_STORES(STORE)
#undef STORE
    return "";
}

void PF_Economy::PurchaseItem(const std::string& purchaseItemId, const VantCurrency& price) {
    wire::Ordered<wire::PurchaseRequest> order{
        {purchaseItemId, NameOf(price.CurrencyCode), price.Amount, "main", FindStoreId(purchaseItemId)}};
    order.OrderId = GetPfAzure().orders.Open(calls::PurchaseItem, ToJson(order));
    const auto bought = [this, purchaseItemId, price, id = order.OrderId](wire::ItemsReply& reply) {
        if (!GetPfAzure().orders.Close(calls::PurchaseItem, id)) return;
        TakeOffSale(*this, purchaseItemId);
        PlayFab::WaitingProcessClose.Raise(false);
        // The reply's balances know of the money that came in a pack, too.
        if (reply.inventoryVirtualCurrency.empty()) {
            VirtualCurrencyChanged(price);
        } else {
            GetPfInventory().MapVirtualCurrency(reply.inventoryVirtualCurrency);
            GetPfInventory().AnnounceBalances();
        }
        TakePurchasedItems(reply.Items);
        UIMenu::TruckBoughtForTutorial.Raise();
    };
    const auto failed = [id = order.OrderId](Shared<wire::TransportError> error) {
        if (!GetPfAzure().orders.Lose(calls::PurchaseItem, id)) return;
        ReportError(error, AskedBy::Player);
        PlayFab::WaitingProcessClose.Raise(false);
        CatchUpWithBackend(Welcome);
    };
    Backend().Call<wire::ItemsReply>(calls::PurchaseItem, AskedBy::Player, order, bought, failed);
}

void PF_Economy::RedeemPurchase(const wire::RedeemRequest& request, AskedBy who,
                                std::function<void(bool delivered)> onEnd) {
    const auto end = [request, onEnd, who](bool delivered) {
        if (delivered) Service<Kits>().store->Confirm(request.ProductId, request.Receipt);
        if (who == AskedBy::Player) PlayFab::WaitingProcessClose.Raise(false);
        onEnd(delivered);
    };
    const auto redeemed = [this, end, itemId = request.ProductId](wire::ItemsReply& reply) {
        TakeOffSale(*this, itemId);
        GetPfInventory().MapVirtualCurrency(reply.inventoryVirtualCurrency);
        GetPfInventory().AnnounceBalances();
        std::erase_if(reply.Items, WasDelivered);
        TakePurchasedItems(reply.Items);
        end(true);
    };
    const auto failed = [end, who](Shared<wire::TransportError> error) {
        ReportError(error, who);
        end(false);
    };
    Backend().Call<wire::ItemsReply>(calls::RedeemPurchase, who, request, redeemed, failed);
}

void PF_Economy::TakePurchasedItems(const List<wire::ItemInstance>& items) {
    InventoryChanged(items);
    Welcome(items);
}

void PF_Economy::InventoryChanged(const List<wire::ItemInstance>& items) {
    GetPfInventory().MapInventory(items);
    GetPfCompany().MapInventory(items);
}

void PF_Economy::VirtualCurrencyChanged(const VantCurrency& price) {
    GetPfInventory().virtualCurrency->Add(price.CurrencyCode, -int64_t{price.Amount});
    GetPfInventory().AnnounceBalances();
}

void PF_Economy::VirtualCurrencyAdded(const InventoryVirtualCurrency& added) {
    InventoryVirtualCurrency& balances = *GetPfInventory().virtualCurrency;
    balances = balances + added;
    GetPfInventory().AnnounceBalances();
}

}  // namespace game
