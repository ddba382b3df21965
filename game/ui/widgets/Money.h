// Prices and balances, as every screen shows them.
#pragma once

#include "engine/ui/Ui.h"
#include "records/Values.h"

namespace game {

/// <price>: the currency's icon, then the amount; real money as the store writes it, without an icon.
class PriceLine : public Widget {
public:
    void Show(const VantCurrency& price, std::string_view purchaseItemId = {});
    /// With its sign: "+5", "-850".
    void ShowChange(CurrencyCode currency, int64_t change);

protected:
    void ShowSymbol(CurrencyCode currency);

    Ref<Icon> symbol;
    Ref<Text> amount;
    FIELDS(PriceLine, symbol, amount)
};

/// <currency>: follows one of the player's balances by itself, and counts to each new value.
class BalancePill : public PriceLine {
    void Enabled() override;
    void Refresh();
    int Balance() const;

    CurrencyCode currency = CurrencyCode::CM;
    MORE_FIELDS(BalancePill, PriceLine, currency)

    int64_t shown = 0;
    Tween counting;
};

}  // namespace game
