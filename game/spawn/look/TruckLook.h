// Which part a truck is to show in each slot, worked out before anything is put on.
#pragma once

#include <map>

#include "records/catalogue/PartSlot.h"

namespace records {
struct CustomizeInventoryShop;
struct CustomizePurchaseShop;
struct InventoryTruck;
}  // namespace records

namespace game {

struct ChosenPart {
    std::string ItemId;  // empty: the slot is to be emptied
    std::string ColorHexCode;
};

/// A slot that it doesn't name stays as it is. The back rims follow the front ones.
using TruckLook = std::map<PartSlot, ChosenPart>;

// These two name every slot.

/// As the catalogue sells that model.
TruckLook DefaultLook(std::string_view truckItemId);
/// A truck without its rims has never been fitted out, and looks as its model does.
TruckLook OwnedLook(const InventoryTruck& truck);

// The first line of each slot. A paint takes the vinyl off, which would hide it.

void LayOver(TruckLook& look, CustomizeInventoryShop& cart);
void LayOver(TruckLook& look, CustomizePurchaseShop& cart);

}  // namespace game
