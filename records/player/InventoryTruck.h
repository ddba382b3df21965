// A truck that the player owns: what is fitted to it, its upgrades, fuel and dirt.
#pragma once

#include "records/catalogue/PartSlot.h"
#include "records/player/OwnedRecord.h"
#include "records/rules/UpgradeLevels.h"

namespace records {

struct InventoryTruckData : UpgradeLevels {
    InventoryTruckData() = default;
    explicit InventoryTruckData(const CustomDataMap& customData);

    String PaintInstanceId = "";
    String RimFrontLineInstanceId = "";
    String RimFrontCoverInstanceId = "";
    String RimFrontHubInstanceId = "";
    String RimFrontNutInstanceId = "";
    String RimBackLineInstanceId = "";
    String RimBackCoverInstanceId = "";
    String RimBackHubInstanceId = "";
    String RimBackNutInstanceId = "";
    String AccessoryConsoleInstanceId = "";
    String AccessoryWindowInstanceId = "";
    String AccessoryLeftWindowInstanceId = "";
    String AccessoryWindshieldInstanceId = "";
    String AccessoryFanInstanceId = "";
    String AccessoryEmojiInstanceId = "";
    String WindowTintInstanceId = "";
    String VinylInstanceId = "";
    String BarBullInstanceId = "";
    String BarHighInstanceId = "";
    String BarLowInstanceId = "";
    String BarMultiInstanceId = "";
    String BarVisorInstanceId = "";
    String HornInstanceId = "";
    String YellowLightInstanceId = "";
    String BodyKitInstanceId = "";
    float FuelLiter = 0;
    float Dirt = 0;
    FIELDS(InventoryTruckData, PaintInstanceId, RimFrontLineInstanceId, RimFrontCoverInstanceId, RimFrontHubInstanceId,
           RimFrontNutInstanceId, RimBackLineInstanceId, RimBackCoverInstanceId, RimBackHubInstanceId,
           RimBackNutInstanceId, AccessoryConsoleInstanceId, AccessoryWindowInstanceId, AccessoryLeftWindowInstanceId,
           AccessoryWindshieldInstanceId, AccessoryFanInstanceId, AccessoryEmojiInstanceId, WindowTintInstanceId,
           VinylInstanceId, BarBullInstanceId, BarHighInstanceId, BarLowInstanceId, BarMultiInstanceId,
           BarVisorInstanceId, HornInstanceId, YellowLightInstanceId, BodyKitInstanceId, EngineLevel, TurboLevel,
           TireLevel, GearboxLevel, SuspensionLevel, FuelTankLevel, FuelLiter, Dirt)

    /// The instance id of the part in a slot; empty or null when there is none.
    String& Fitted(PartSlot slot);
    const String& Fitted(PartSlot slot) const { return const_cast<InventoryTruckData*>(this)->Fitted(slot); }
    template <class = void>
    auto Slots() {
        return std::tie(PaintInstanceId, RimFrontLineInstanceId, RimFrontCoverInstanceId, RimFrontHubInstanceId,
                        RimFrontNutInstanceId, RimBackLineInstanceId, RimBackCoverInstanceId, RimBackHubInstanceId,
                        RimBackNutInstanceId, AccessoryConsoleInstanceId, AccessoryWindowInstanceId,
                        AccessoryLeftWindowInstanceId, AccessoryWindshieldInstanceId, AccessoryFanInstanceId,
                        AccessoryEmojiInstanceId, BarHighInstanceId, BarBullInstanceId, BarLowInstanceId,
                        BarMultiInstanceId, BarVisorInstanceId, WindowTintInstanceId, VinylInstanceId, HornInstanceId,
                        YellowLightInstanceId, BodyKitInstanceId);
    }

    CustomDataMap ToCustomData() const;
};

OWNED_RECORD(InventoryTruck, TruckName, InventoryTruckData, inventoryTruckData)

}  // namespace records
