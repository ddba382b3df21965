// The truck parts of the catalogue: a record for each slot.
#pragma once

#include <algorithm>

#include "records/catalogue/EconomyRecord.h"
#include "records/catalogue/PartSlot.h"

namespace records {

struct EconomyPartData {
    List<String> truckList;  // item ids of the truck models that the part is offered for
    FIELDS(EconomyPartData, truckList)

    bool Fits(std::string_view truckItemId) const {
        return std::any_of(truckList.begin(), truckList.end(), [&](const String& id) { return id == truckItemId; });
    }
};

struct EconomyColouredPartData : EconomyPartData {
    String ColorHexCode = "";  // without "#"
    FIELDS(EconomyColouredPartData, ColorHexCode, truckList)
};

ENUM(PaintType, None, Solid, Matte, Metallic);

struct EconomyPaintData : EconomyColouredPartData {
    records::PaintType PaintType = PaintType::None;
    FIELDS(EconomyPaintData, ColorHexCode, PaintType, truckList)
};

#define CATALOGUE_PART(slot, DataType) \
    CATALOGUE_RECORD(Economy##slot, EconomyRecord, slot##Name, DataType, economy##slot##Data)
PART_SLOTS(CATALOGUE_PART)
#undef CATALOGUE_PART

}  // namespace records
