// The truck parts that a player owns: one record for each slot, all behind one base.
#pragma once

#include "game/records/catalogue/PartSlot.h"
#include "game/records/player/Item.h"

namespace records {

struct InventoryPartData {
    InventoryPartData() = default;
    explicit InventoryPartData(const CustomDataMap& customData);

    String Truck = "";         // instance id of the truck that the part is fitted to
    String ColorHexCode = "";  // without "#"; only parts with a chosen colour read and write it
    FIELDS(InventoryPartData, Truck)
};

struct InventoryColouredPartData : InventoryPartData {
    InventoryColouredPartData() = default;
    explicit InventoryColouredPartData(const CustomDataMap& customData);

    FIELDS(InventoryColouredPartData, Truck, ColorHexCode)
};

/// Any owned part, for code that treats all slots alike.
struct InventoryPart : InventoryItem {
    virtual ~InventoryPart() = default;
    virtual PartSlot Slot() const = 0;
    virtual String& Name() = 0;
    /// Made anew if a reply left it null.
    virtual InventoryPartData& Data() = 0;

    CustomDataMap ToCustomData();
};

Shared<InventoryPart> NewInventoryPart(PartSlot slot, String itemId, String itemInstance, String displayName,
                                       const CustomDataMap& customData);

#define INVENTORY_PART(Type, slot, name, DataType, data)                                                   \
    using DataType =                                                                                       \
        std::conditional_t<HasChosenColour(PartSlot::slot), InventoryColouredPartData, InventoryPartData>; \
    struct Type final : InventoryPart {                                                                    \
        Type() = default;                                                                                  \
        Type(String itemId, String itemInstance, String displayName, const CustomDataMap& customData)      \
            : name(std::move(displayName)), data(New<DataType>(customData)) {                              \
            ItemId = std::move(itemId);                                                                    \
            ItemInstanceId = std::move(itemInstance);                                                      \
        }                                                                                                  \
        PartSlot Slot() const override { return PartSlot::slot; }                                          \
        String& Name() override { return name; }                                                           \
        InventoryPartData& Data() override { return OrNew(data); }                                         \
                                                                                                           \
        String name = "";                                                                                  \
        Shared<DataType> data = New<DataType>();                                                           \
        FIELDS(Type, ItemId, ItemInstanceId, name, data)                                                   \
    };

INVENTORY_PART(InventoryPaint, Paint, PaintName, InventoryPaintData, inventoryPaintData)
INVENTORY_PART(InventoryRimFrontLine, RimFrontLine, RimFrontLineName, InventoryRimFrontLineData,
               inventoryRimFrontLineData)
INVENTORY_PART(InventoryRimFrontCover, RimFrontCover, RimFrontCoverName, InventoryRimFrontCoverData,
               inventoryRimFrontCoverData)
INVENTORY_PART(InventoryRimFrontHub, RimFrontHub, RimFrontHubName, InventoryRimFrontHubData, inventoryRimFrontHubData)
INVENTORY_PART(InventoryRimFrontNut, RimFrontNut, RimFrontNutName, InventoryRimFrontNutData, inventoryRimFrontNutData)
INVENTORY_PART(InventoryRimBackLine, RimBackLine, RimBackLineName, InventoryRimBackLineData, inventoryRimBackLineData)
INVENTORY_PART(InventoryRimBackCover, RimBackCover, RimBackCoverName, InventoryRimBackCoverData,
               inventoryRimBackCoverData)
INVENTORY_PART(InventoryRimBackHub, RimBackHub, RimBackHubName, InventoryRimBackHubData, inventoryRimBackHubData)
INVENTORY_PART(InventoryRimBackNut, RimBackNut, RimBackNutName, InventoryRimBackNutData, inventoryRimBackNutData)
INVENTORY_PART(InventoryAccessoryConsole, AccessoryConsole, AccessoryConsoleName, InventoryAccessoryConsoleData,
               inventoryAccessoryConsoleData)
INVENTORY_PART(InventoryAccessoryWindow, AccessoryWindow, AccessoryWindowName, InventoryAccessoryWindowData,
               inventoryAccessoryWindowData)
INVENTORY_PART(InventoryAccessoryLeftWindow, AccessoryLeftWindow, AccessoryLeftWindowName,
               InventoryAccessoryLeftWindowData, inventoryAccessoryLeftWindowData)
INVENTORY_PART(InventoryAccessoryWindshield, AccessoryWindshield, AccessoryWindshieldName,
               InventoryAccessoryWindshieldData, inventoryAccessoryWindshieldData)
INVENTORY_PART(InventoryAccessoryFan, AccessoryFan, AccessoryFanName, InventoryAccessoryFanData,
               inventoryAccessoryFanData)
INVENTORY_PART(InventoryAccessoryEmoji, AccessoryEmoji, AccessoryEmojiName, InventoryAccessoryEmojiData,
               inventoryAccessoryEmojiData)
INVENTORY_PART(InventoryBarHigh, BarHigh, BarHighName, InventoryBarHighData, inventoryBarHighData)
INVENTORY_PART(InventoryBarBull, BarBull, BarBullName, InventoryBarBullData, inventoryBarBullData)
INVENTORY_PART(InventoryBarLow, BarLow, BarLowName, InventoryBarLowData, inventoryBarLowData)
INVENTORY_PART(InventoryBarMulti, BarMulti, BarMultiName, InventoryBarMultiData, inventoryBarMultiData)
INVENTORY_PART(InventoryBarVisor, BarVisor, BarVisorName, InventoryBarVisorData, inventoryBarVisorData)
INVENTORY_PART(InventoryWindowTint, WindowTint, WindowTintName, InventoryWindowTintData, inventoryWindowTintData)
INVENTORY_PART(InventoryVinyl, Vinyl, VinylName, InventoryVinylData, inventoryVinylData)
INVENTORY_PART(InventoryHorn, Horn, HornName, InventoryHornData, inventoryHornData)
INVENTORY_PART(InventoryYellowLight, YellowLight, YellowLightName, InventoryYellowLightData, inventoryYellowLightData)
INVENTORY_PART(InventoryBodyKit, BodyKit, BodyKitName, InventoryBodyKitData, inventoryBodyKitData)

#undef INVENTORY_PART

}  // namespace records
