#include "records/player/InventoryParts.h"

#include "records/calls/TruckCalls.h"
#include "records/player/CustomData.h"

namespace records {

InventoryPartData::InventoryPartData(const CustomDataMap& customData) : ColorHexCode() {
    custom::Read(customData, "Truck", Truck);
}

InventoryColouredPartData::InventoryColouredPartData(const CustomDataMap& customData) : InventoryPartData(customData) {
    custom::Read(customData, "Color", ColorHexCode);
}

CustomDataMap InventoryPart::ToCustomData() {
    CustomDataMap map;
    custom::Write(map, "Truck", Data().Truck);
    if (HasChosenColour(Slot())) custom::Write(map, "Color", Data().ColorHexCode);
    return map;
}

Shared<InventoryPart> NewInventoryPart(PartSlot slot, String itemId, String itemInstance, String displayName,
                                       const CustomDataMap& customData) {
    TruckDataResponse oneOfEach;
    Shared<InventoryPart> made;
    ForEachSlot(
        [&]<class Part>(PartSlot candidate, Shared<Part>&) {
            if (candidate == slot) made = New<Part>(itemId, itemInstance, displayName, customData);
        },
        oneOfEach);
    return made;
}

}  // namespace records
