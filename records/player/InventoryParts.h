// The truck parts that a player owns: one record for each slot, all behind one base.
#pragma once

#include "records/catalogue/PartSlot.h"
#include "records/player/Item.h"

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

#define INVENTORY_PART(slot, CatalogueData)                                                                   \
    using Inventory##slot##Data =                                                                             \
        std::conditional_t<HasChosenColour(PartSlot::slot), InventoryColouredPartData, InventoryPartData>;    \
    struct Inventory##slot final : InventoryPart {                                                            \
        Inventory##slot() = default;                                                                          \
        Inventory##slot(String itemId, String itemInstance, String displayName, const CustomDataMap& stored)  \
            : slot##Name(std::move(displayName)), inventory##slot##Data(New<Inventory##slot##Data>(stored)) { \
            ItemId = std::move(itemId);                                                                       \
            ItemInstanceId = std::move(itemInstance);                                                         \
        }                                                                                                     \
        PartSlot Slot() const override { return PartSlot::slot; }                                             \
        String& Name() override { return slot##Name; }                                                        \
        InventoryPartData& Data() override { return OrNew(inventory##slot##Data); }                           \
                                                                                                              \
        String slot##Name = "";                                                                               \
        Shared<Inventory##slot##Data> inventory##slot##Data = New<Inventory##slot##Data>();                   \
        FIELDS(Inventory##slot, ItemId, ItemInstanceId, slot##Name, inventory##slot##Data)                    \
    };
PART_SLOTS(INVENTORY_PART)
#undef INVENTORY_PART

}  // namespace records
