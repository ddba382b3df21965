#include "game/spawn/look/TruckLook.h"

#include "game/backend/caches/PF_Inventory.h"
#include "game/economy/PF_Economy.h"
#include "records/calls/CustomizeCarts.h"

namespace game {
namespace {

constexpr std::string_view RemovalMarker = "none";

TruckLook BareLook() {
    TruckLook look;
    for (const PartSlot slot : ValuesOf<PartSlot>()) look[slot];
    return look;
}

std::string IdOf(const InventoryPart& part) { return part.ItemId == RemovalMarker ? "" : part.ItemId.Str(); }

template <class Part>
std::string IdOf(const EconomyItem<Part>& entry) {
    return entry.First() ? std::string(entry.First()->Id()) : "";
}

void LayCartOver(TruckLook& look, auto& cart) {
    ForEachSlot(
        [&look](PartSlot slot, const auto& lines) {
            if (lines.empty() || !lines.front() || !CartItem(lines.front())) return;
            ChosenPart& part = look[slot] = {IdOf(*CartItem(lines.front()))};
            if constexpr (requires { lines.front()->ColorHexCode; }) part.ColorHexCode = lines.front()->ColorHexCode;
            if (slot == PartSlot::Paint) look[PartSlot::Vinyl] = {};
        },
        cart);
}

}  // namespace

TruckLook DefaultLook(std::string_view truckItemId) {
    const PF_Economy& catalogue = GetPfEconomy();
    TruckLook look = BareLook();
    const Shared<EconomyTruck> model = FindItem(catalogue.truckList, truckItemId);
    if (!model) return look;

    const EconomyTruckData& parts = *model->economyTruckData;
    look[PartSlot::Paint] = {parts.PaintId};
    look[PartSlot::Horn] = {parts.HornId};
    if (const auto rim = FindItem(catalogue.rimFrontLineList, parts.FrontLineId))
        look[PartSlot::RimFrontLine] = {parts.FrontLineId, rim->economyRimFrontLineData->ColorHexCode};
    if (const auto tint = FindItem(catalogue.windowTintList, parts.WindowTintId))
        look[PartSlot::WindowTint] = {parts.WindowTintId, tint->economyWindowTintData->ColorHexCode};
    return look;
}

TruckLook OwnedLook(const InventoryTruck& truck) {
    PF_Inventory& owned = GetPfInventory();
    if (!owned.FittedPart(truck, PartSlot::RimFrontLine)) return DefaultLook(truck.ItemId);
    TruckLook look = BareLook();
    for (auto& [slot, chosen] : look)
        if (const Shared<InventoryPart> part = owned.FittedPart(truck, slot))
            chosen = {part->ItemId, part->Data().ColorHexCode};
    return look;
}

void LayOver(TruckLook& look, CustomizeInventoryShop& cart) { LayCartOver(look, cart); }
void LayOver(TruckLook& look, CustomizePurchaseShop& cart) { LayCartOver(look, cart); }

}  // namespace game
