// Requests and replies of the cloud functions that change one of the player's own trucks.
#pragma once

#include "records/calls/Envelope.h"
#include "records/player/InventoryParts.h"
#include "records/player/InventoryTruck.h"

namespace records {

using TruckDataDefaultRequest = NewItemRequest;

using TruckDataControlRequest = OwnedItemRequest;
using TruckUpgradeEngineLevelDataRequest = OwnedItemRequest;
using TruckUpgradeTurboLevelDataRequest = OwnedItemRequest;
using TruckUpgradeTireLevelDataRequest = OwnedItemRequest;
using TruckUpgradeGearboxLevelDataRequest = OwnedItemRequest;
using TruckUpgradeSuspensionLevelDataRequest = OwnedItemRequest;
using TruckUpgradeFuelTankLevelDataRequest = OwnedItemRequest;

/// A truck's state and the parts fitted to it; a null part is an empty slot.
struct TruckDataResponse : AzureResponse {
    Shared<InventoryTruckData> inventoryTruckData;
    Shared<InventoryPaint> paint;
    Shared<InventoryRimFrontLine> rimFrontLine;
    Shared<InventoryRimFrontCover> rimFrontCover;
    Shared<InventoryRimFrontHub> rimFrontHub;
    Shared<InventoryRimFrontNut> rimFrontNut;
    Shared<InventoryRimBackLine> rimBackLine;
    Shared<InventoryRimBackCover> rimBackCover;
    Shared<InventoryRimBackHub> rimBackHub;
    Shared<InventoryRimBackNut> rimBackNut;
    Shared<InventoryAccessoryConsole> accessoryConsole;
    Shared<InventoryAccessoryWindow> accessoryWindow;
    Shared<InventoryAccessoryLeftWindow> accessoryLeftWindow;
    Shared<InventoryAccessoryWindshield> accessoryWindshield;
    Shared<InventoryAccessoryFan> accessoryFan;
    Shared<InventoryAccessoryEmoji> accessoryEmoji;
    Shared<InventoryWindowTint> windowTint;
    Shared<InventoryBarBull> barBull;
    Shared<InventoryBarHigh> barHigh;
    Shared<InventoryBarLow> barLow;
    Shared<InventoryBarMulti> barMulti;
    Shared<InventoryBarVisor> barVisor;
    Shared<InventoryHorn> horn;
    Shared<InventoryYellowLight> yellowLight;
    Shared<InventoryBodyKit> bodyKit;
    Shared<InventoryVinyl> vinyl;
    FIELDS(TruckDataResponse, ItemInstanceId, inventoryVirtualCurrency, inventoryTruckData, paint, rimFrontLine,
           rimFrontCover, rimFrontHub, rimFrontNut, rimBackLine, rimBackCover, rimBackHub, rimBackNut, accessoryConsole,
           accessoryWindow, accessoryLeftWindow, accessoryWindshield, accessoryFan, accessoryEmoji, windowTint, barBull,
           barHigh, barLow, barMulti, barVisor, horn, yellowLight, bodyKit, vinyl)

    /// The parts in slot order, for ForEachSlot.
    template <class = void>
    auto Slots() {
        return std::tie(paint, rimFrontLine, rimFrontCover, rimFrontHub, rimFrontNut, rimBackLine, rimBackCover,
                        rimBackHub, rimBackNut, accessoryConsole, accessoryWindow, accessoryLeftWindow,
                        accessoryWindshield, accessoryFan, accessoryEmoji, barHigh, barBull, barLow, barMulti, barVisor,
                        windowTint, vinyl, horn, yellowLight, bodyKit);
    }
    /// The part must be of the slot that it names.
    void SetPart(const Shared<InventoryPart>& part);
};

struct TruckDataControlResponse : AzureResponse {
    String truckName = "";  // display name of a truck granted by the check
    String truckItemId = "";
    Shared<TruckDataResponse> truckDataResponse = New<TruckDataResponse>();  // the granted truck and its parts
    FIELDS(TruckDataControlResponse, ItemInstanceId, inventoryVirtualCurrency, truckName, truckItemId,
           truckDataResponse)
};

}  // namespace records
