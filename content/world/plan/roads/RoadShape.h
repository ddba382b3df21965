// What makes a line of the table pleasant to drive: sweeping bends, even grades, bridges that clear the water.
#pragma once

#include "content/world/plan/country/Country.h"
#include "content/world/plan/roads/Way.h"

namespace content::world {

/// The stretch's points in this cell's frame. Long straights in open country swing gently from side to side.
std::vector<Vec3> SweepingLine(const Country& country, const RoadRow& road);

/// Evens out height and direction, opens tight bends, tapers highways, measures tunnels, lifts bridges, roughens
/// gravel.
void ShapeRoad(const Country& country, Way& way);

}  // namespace content::world
