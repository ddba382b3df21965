#include "records/player/InventoryTruck.h"

#include <array>

#include "records/player/CustomData.h"

namespace records {

InventoryTruckData::InventoryTruckData(const CustomDataMap& customData) {
    ForEachSlot([&](PartSlot slot, String& fitted) { custom::Read(customData, NameOf(slot), fitted); }, *this);
    ReadLevels(customData);
    custom::Read(customData, "FuelLiter", FuelLiter);
    custom::Read(customData, "Dirt", Dirt);
}

String& InventoryTruckData::Fitted(PartSlot slot) {
    const auto ids = std::apply([](auto&... id) { return std::array{&id...}; }, Slots());
    return *ids.at(static_cast<size_t>(slot));
}

CustomDataMap InventoryTruckData::ToCustomData() const {
    CustomDataMap map;
    for (const PartSlot slot : ValuesOf<PartSlot>()) custom::Write(map, NameOf(slot), Fitted(slot));
    WriteLevels(map);
    custom::Write(map, "FuelLiter", FuelLiter);
    custom::Write(map, "Dirt", Dirt);
    return map;
}

}  // namespace records
