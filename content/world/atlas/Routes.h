// The ground on which routes are searched: the whole world's roads in one frame, at a quarter of their size.
#pragma once

#include "content/world/plan/Cell.h"
#include "engine/navigation/NavMeshData.h"

namespace content::world {

/// Strips 24 m wide along all main roads, and the lots, which are entered by their gates.
std::vector<engine::NavTriangle> RouteStrips(const Cell& cell);

engine::NavSettings RouteSettings();

}  // namespace content::world
