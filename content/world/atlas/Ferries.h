// The ferries in the route mesh: chains of one-way links from quay to quay, by way of a small patch of mesh wherever
// the ship changes its course. A single link would lead the drawn route across land.
#pragma once

#include "content/world/plan/Cell.h"
#include "engine/assets/Template.h"
#include "engine/navigation/NavMesh.h"

namespace content::world {

/// Searches that must stay on roads leave this area out. The short channel crossing counts as a road.
inline constexpr uint8_t FerryArea = 1;

std::vector<engine::NavJump> FerryLinks(const std::vector<Cell>& cells);

/// Adds a NavMeshFixer for each ferry, with "JumpPoint<n>_in" and "JumpPoint<n>_out" and the links that it would make
/// of them. Gives the patches.
std::vector<engine::NavTriangle> AddFerries(const std::vector<Cell>& cells, engine::TemplateObject& parent);

}  // namespace content::world
