#include "game/cloudfunctions/TruckFunctions.h"

#include "game/backend/caches/PF_Profile.h"
#include "game/cloudfunctions/CallFrame.h"
#include "game/core/events/UIMenu.h"
#include "records/calls/CustomizeCarts.h"

namespace game {

using namespace Vant::Events;

namespace {

// In the order of UpgradeType.
constexpr BackendCall UpgradeFunctions[] = {calls::TruckEngineUpgradeFunction,     calls::TruckTurboUpgradeFunction,
                                            calls::TruckTireUpgradeFunction,       calls::TruckGearboxUpgradeFunction,
                                            calls::TruckSuspensionUpgradeFunction, calls::TruckFuelTankUpgradeFunction};

void TakeCustomizedTruck(const Shared<TruckDataResponse>& reply) {
    GetPfInventory().InventoryTruckDataResponse(*reply);
    PlayFab::OnCustomizeInventoryChanged.Raise();
    AnnounceBalances();
}

}  // namespace

void Azure_Inventory::TruckDataControlData::Run(const std::string& itemInstanceId) {
    Execute<TruckDataControlResponse>(
        calls::TruckDataControlFunction, AskedBy::Game, TruckDataControlRequest{itemInstanceId}, [](auto& reply) {
            if (!reply->truckItemId.IsNullOrEmpty() && reply->truckDataResponse) {
                GetPfInventory().AddTruck(reply->truckItemId, reply->truckName, *reply->truckDataResponse);
                GetPfProfile().profileGeneral->SelectedTruckInstanceId = reply->truckDataResponse->ItemInstanceId;
            }
            AnnounceBalances();
        });
}

void Azure_Inventory::UpgradeSelectedTruck(UpgradeType part) {
    if (SelectedTruckId().IsNull()) return;
    Execute<TruckDataResponse>(UpgradeFunctions[static_cast<size_t>(part)], AskedBy::Player,
                               OwnedItemRequest{SelectedTruckId()}, [part](auto& reply) {
                                   GetPfInventory().InventoryTruckDataResponse(*reply);
                                   UIMenu::ShowMyTrucksUpgradePanel.Raise();
                                   PlayFab::MyTrucksUpgraded.Raise(part);
                                   PlayFab::OnTruckUpgradeInventoryChanged.Raise();
                                   AnnounceBalances();
                               });
}

void Azure_Inventory::TruckCustomizeInventoryShopListData::Run(const Shared<CustomizeInventoryShop>& cart) {
    if (cart->IsEmpty() || SelectedTruckId().IsNull()) return;
    const TruckCustomizeInventoryShopListDataRequest request{SelectedTruckId(), cart->ToRequest()};
    Execute<TruckDataResponse>(calls::CustomizeSelectFunction, AskedBy::Player, request, TakeCustomizedTruck);
}

void Azure_Economy::TruckCustomizeBuyShopListData::Run(const Shared<CustomizePurchaseShop>& cart) {
    if (cart->IsEmpty() || SelectedTruckId().IsNull()) return;
    const TruckCustomizeBuyShopListDataRequest request{SelectedTruckId(), SessionTicket(), cart->ToRequest()};
    Execute<TruckDataResponse>(calls::CustomizeBuyFunction, AskedBy::Player, request, TakeCustomizedTruck);
}

}  // namespace game
