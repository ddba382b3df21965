#include "game/garage/PriceTag.h"

#include "game/ui/UIManager.h"

namespace game {

REGISTER_COMPONENT(PriceTag);

void PriceTag::Show(const VantCurrency& price, std::string_view purchaseItemId) {
    ShowSymbol(price.CurrencyCode);
    UIManager::SetCurrencyText(purchaseItemId, price, *amount);
}

}  // namespace game
