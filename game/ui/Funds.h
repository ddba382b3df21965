// Whether the player can pay a price, and the error that tells them when they can't.
#pragma once

#include "game/ui/PanelActivator.h"
#include "records/Values.h"
#include "records/calls/BackendCall.h"

namespace game {

/// Then the app store sells it.
inline bool CostsRealMoney(const Shared<VantCurrency>& price) {
    return price && price->CurrencyCode == CurrencyCode::RM;
}

/// From the balance of the price's own currency. Real money is the store's affair, and always can.
bool CanAfford(const VantCurrency& price);
/// Also if the last answer to that call was lost: it may have been paid, and asked again it costs nothing more.
bool CanAfford(const VantCurrency& price, const BackendCall& call);

/// A screen's own errors. Where one is left out, the shop's general one is shown.
struct ShortOf {
    Callback cash;
    Callback diamonds;
    Callback truckCoins;
};

///     if (!AffordOrTell(price, {.cash = [] { /* raise its error */ }})) return;
bool AffordOrTell(const VantCurrency& price, const ShortOf& errors = {});

}  // namespace game
