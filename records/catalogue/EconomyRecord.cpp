#include "records/catalogue/EconomyRecord.h"

namespace records {

StoreEntry::StoreEntry(String purchaseItemId, const PriceMap& salePriceList)
    : PurchaseItemId(std::move(purchaseItemId)), SalePrice(nullptr) {
    if (salePriceList.empty()) return;
    const auto& [code, amount] = *salePriceList.begin();
    for (CurrencyCode currency : {CurrencyCode::CM, CurrencyCode::DM, CurrencyCode::TC, CurrencyCode::RM}) {
        if (code == NameOf(currency)) SalePrice = New<VantCurrency>(currency, amount);
    }
}

}  // namespace records
