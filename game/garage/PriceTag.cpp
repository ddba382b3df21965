#include "game/garage/PriceTag.h"

#include "engine/assets/Texts.h"
#include "game/ui/UIManager.h"

namespace game {

REGISTER_COMPONENT(PriceTag);

void PriceTag::Show(const StoreEntry& entry) {
    const VantCurrency& price = *entry.SalePrice;
    Show(price, entry.PurchaseItemId);
    if (price.Amount != 0 || price.CurrencyCode == CurrencyCode::RM) return;
    symbol->Owner().SetActive(false);
    amount->SetText(Service<Texts>().GetOrBlank("free"));
}

void PriceTag::Show(const VantCurrency& price, std::string_view purchaseItemId) {
    ShowSymbol(price.CurrencyCode);
    UIManager::SetCurrencyText(purchaseItemId, price, *amount);
}

}  // namespace game
