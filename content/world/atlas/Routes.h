// The ground on which routes are searched: the whole world's roads in one frame, at a quarter of their size.
#pragma once

#include "content/world/plan/Cell.h"
#include "engine/assets/Template.h"
#include "engine/navigation/NavMeshData.h"

namespace content::world {

/// Searches that must stay on roads leave this area out. The short channel crossing counts as a road.
inline constexpr uint8_t FerryArea = 1;

/// Strips 40 m wide along all main roads, with an apron to every lot.
std::vector<engine::NavTriangle> RouteStrips(const Cell& cell);
std::vector<engine::NavTriangle> FerryLanes(const std::vector<Cell>& cells);
/// "JumpPoint<n>_in" and "JumpPoint<n>_out": a pair from quay to quay for each ferry and direction. They carry no
/// links: the lanes join the quays already, and a straight link would lead routes across land.
void AddJumpPoints(const std::vector<Cell>& cells, engine::TemplateObject& parent);

engine::NavSettings RouteSettings();

}  // namespace content::world
