// Prices, balances and prizes, as every screen shows them.
#pragma once

#include "engine/ui/Ui.h"
#include "game/records/Values.h"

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

/// <prize>: something that is won or sold, as a large symbol or picture over its amount and name.
class PrizeView : public Widget {
public:
    void ShowCurrency(const VantCurrency& prize);
    /// An item with a picture of its own; its id is the key of its name.
    void ShowItem(std::string_view itemId, std::string_view pictureKey);
    /// A boost or the like: an icon, a figure such as "%25", and the key of its name.
    void ShowSymbol(std::string_view icon, std::string_view figure, std::string_view nameKey);

private:
    void Arrange(bool withPicture, std::string_view figure, std::string_view nameKey);

    Ref<Icon> symbol;
    Ref<Image> picture;
    Ref<Text> amount;
    Ref<Text> name;
    FIELDS(PrizeView, symbol, picture, amount, name)
};

}  // namespace game
