// The ground on which routes are searched: the whole world's roads in one frame, at a quarter of their size.
#pragma once

#include "content/world/plan/Cell.h"
#include "engine/navigation/NavMeshData.h"

namespace content::world {

/// Searches that must stay on roads leave this area out. The short channel crossing counts as a road.
inline constexpr uint8_t FerryArea = 1;

/// Strips 40 m wide along all main roads, with an apron to every lot.
std::vector<engine::NavTriangle> RouteStrips(const Cell& cell);
std::vector<engine::NavTriangle> FerryLanes(const std::vector<Cell>& cells);

engine::NavSettings RouteSettings();

}  // namespace content::world
