#include "game/backend/caches/RepairKits.h"

#include "engine/object/Json.h"
#include "game/backend/caches/PF_Inventory.h"
#include "game/economy/PF_Economy.h"
#include "records/rules/Fines.h"

namespace game {

float RepairKits::NextShare(int unreportedAccidents) {
    const auto isLeftOver = [&unreportedAccidents](const InventoryBoostRepairKit& kit) {
        unreportedAccidents -= kit.inventoryBoostRepairKitData->RemainingUses.value_or(UsesOfRepairKit);
        return unreportedAccidents < 0;
    };
    const auto kit = FirstWhere(GetPfInventory().boostRepairKitList, isLeftOver);
    const wire::CatalogItem* goods = kit ? GetPfEconomy().FindCatalogItem(kit->ItemId) : nullptr;
    EconomyBoostRepairKitData data;
    return goods && FromJson(goods->CustomData, data) ? data.RepairKitBonus : 0;
}

void RepairKits::Use(int accidents) {
    auto& kits = GetPfInventory().boostRepairKitList;
    while (accidents-- > 0 && !kits.empty()) {
        std::optional<int>& uses = kits.front()->inventoryBoostRepairKitData->RemainingUses;
        uses = uses.value_or(UsesOfRepairKit) - 1;
        if (uses <= 0) kits.erase(kits.begin());
    }
}

}  // namespace game
