#include "records/calls/CustomizeCarts.h"

namespace records {

namespace {

bool AllEmpty(auto& cart) {
    return std::apply([](auto&... lists) { return (lists.empty() && ...); }, cart.Slots());
}

void ClearAll(auto& cart) {
    std::apply([](auto&... lists) { (lists.clear(), ...); }, cart.Slots());
}

template <class Line>
Line& AddLine(List<Shared<Line>>& lines, const auto& chosen) {
    lines.push_back(New<Line>());
    if constexpr (requires { chosen->ColorHexCode; }) lines.back()->ColorHexCode = chosen->ColorHexCode;
    return *lines.back();
}

void AddPurchases(const auto& cartList, auto& lines) {
    for (const auto& chosen : cartList) {
        const auto& entry = CartItem(chosen);
        if (!entry || !entry->First()) continue;
        if (entry->SalePrice && entry->SalePrice->CurrencyCode == CurrencyCode::RM) continue;
        CustomizeLine& line = AddLine(lines, chosen);
        line.ItemId = entry->First()->ItemId;
        line.VantCurrency = entry->SalePrice;
    }
}

void AddOwnedParts(const auto& cartList, auto& lines) {
    for (const auto& chosen : cartList) {
        if (const auto& part = CartItem(chosen)) AddLine(lines, chosen).ItemInstanceId = part->ItemInstanceId;
    }
}

}  // namespace

bool CustomizePurchaseShop::IsEmpty() { return AllEmpty(*this); }

void CustomizePurchaseShop::Clear() { ClearAll(*this); }

Shared<CustomizeDataRequest> CustomizePurchaseShop::ToRequest() {
    auto request = New<CustomizeDataRequest>();
    ForEachSlot([](PartSlot, auto& cartList, auto& lines) { AddPurchases(cartList, lines); }, *this, *request);
    return request;
}

bool CustomizeInventoryShop::IsEmpty() { return AllEmpty(*this); }

void CustomizeInventoryShop::Clear() { ClearAll(*this); }

Shared<CustomizeInventoryDataRequest> CustomizeInventoryShop::ToRequest() {
    auto request = New<CustomizeInventoryDataRequest>();
    ForEachSlot([](PartSlot, auto& cartList, auto& lines) { AddOwnedParts(cartList, lines); }, *this, *request);
    return request;
}

}  // namespace records
