// Cloud functions for the player's own trucks. All but the repair act on the selected one.
#pragma once

#include "game/cloudfunctions/Wrapper.h"
#include "records/rules/UpgradeLevels.h"

namespace records {
struct CustomizeInventoryShop;
struct CustomizePurchaseShop;
}  // namespace records

namespace game {

namespace Azure_Inventory {

/// Has the default parts made that a truck lacks.
WRAPPER(TruckDataControlData, const std::string& itemInstanceId);
WRAPPER(TruckCustomizeInventoryShopListData, const Shared<CustomizeInventoryShop>& cart);

void UpgradeSelectedTruck(UpgradeType part);

template <UpgradeType part>
struct TruckUpgradeData {
    static void Run() { UpgradeSelectedTruck(part); }
};

using TruckUpgradeEngineLevelData = TruckUpgradeData<UpgradeType::Engine>;
using TruckUpgradeTurboLevelData = TruckUpgradeData<UpgradeType::Turbo>;
using TruckUpgradeTireLevelData = TruckUpgradeData<UpgradeType::Tire>;
using TruckUpgradeGearboxLevelData = TruckUpgradeData<UpgradeType::Gearbox>;
using TruckUpgradeSuspensionLevelData = TruckUpgradeData<UpgradeType::Suspension>;
using TruckUpgradeFuelTankLevelData = TruckUpgradeData<UpgradeType::FuelTank>;

}  // namespace Azure_Inventory

namespace Azure_Economy {

WRAPPER(TruckCustomizeBuyShopListData, const Shared<CustomizePurchaseShop>& cart);

}  // namespace Azure_Economy

}  // namespace game
