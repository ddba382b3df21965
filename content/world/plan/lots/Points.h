// The points of a cell's places at which missions start and end and facilities stand.
#pragma once

#include "content/world/Records.h"
#include "content/world/plan/Cell.h"

namespace content::world {

/// The places of this cell in the order of their table, then its service areas.
std::vector<PlacePoints> PointsOf(const Cell& cell);

}  // namespace content::world
