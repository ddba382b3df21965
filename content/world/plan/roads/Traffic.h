// The points that cars and computer-driven trucks follow through a cell.
#pragma once

#include "content/world/Records.h"
#include "content/world/plan/Cell.h"

namespace content::world {

/// Every 30 m on each lane, closer in bends. Lanes end 20 m before the cell's edge and begin 60 m after it; everywhere
/// else a point has a follower. The drives of depots and cargo yards have lanes too, up to their gates.
TrafficPoints PlanTraffic(const Cell& cell);

}  // namespace content::world
