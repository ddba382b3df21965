// Parts that are shaped to one truck and given in its space: skirts and spoilers, and the yellow lamps on its roof.
#pragma once

#include "content/fleet/trucks/TruckLayout.h"

namespace content {

Mesh BuildStockKit(const TruckLayout& truck);
Mesh BuildBodyKit(const TruckLayout& truck, int number);
// Its children are the lamps in it, which turn about their y.
Model BuildYellowLight(const TruckLayout& truck, int number);

}  // namespace content
