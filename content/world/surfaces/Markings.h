// What is painted on the road beyond the lines of its lanes: arrows, hatching, zebras, the lines at which one waits.
#pragma once

#include "content/world/surfaces/Surfaces.h"

namespace content::world {

/// A line between two points of the asphalt. One that parts the two directions has the cell's colour for those.
void AddLine(Mesh& mesh, Vec3 from, Vec3 to, float width, bool parting = false);
/// A slanting stripe over the median, from one place along a way to the next sample.
void AddMedianHatch(const Way& way, float along, Mesh& mesh);
/// Of all junctions and level crossings in the square.
void AddMarkings(const Cell& cell, TileSquare square, Mesh& mesh);

}  // namespace content::world
