// Turns the stretches of the map's table into the smooth, joined main roads of one cell.
#pragma once

#include "content/world/plan/country/Country.h"
#include "content/world/plan/roads/RoadNet.h"

namespace content::world {

/// The roads go on for a kilometre or more into the neighbours. They are not indexed yet.
void LayMainRoads(const Country& country, RoadNet& net);

}  // namespace content::world
