// A window tint as its row of the catalogue has it.
#pragma once

#include "records/catalogue/CatalogueParts.h"

namespace records {

struct TintData : EconomyColouredPartData {
    float Strength = 0;  // from clear glass to 1, which nobody sees through
    FIELDS(TintData, ColorHexCode, Strength, truckList)
};

}  // namespace records
