#include "game/garage/PriceTag.h"

#include "game/ui/UIManager.h"

namespace game {

REGISTER_COMPONENT(PriceTag);

void PriceTag::Show(const StoreEntry& entry) {
    ShowSymbol(entry.SalePrice->CurrencyCode);
    UIManager::SetCurrencyText(entry.PurchaseItemId, *entry.SalePrice, *amount);
}

}  // namespace game
