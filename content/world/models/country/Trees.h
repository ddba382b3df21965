// Trees, bushes and grass: cards cut out of the greenery picture, with normals that point away from the crown's
// middle, which gives soft light on a ragged outline.
#pragma once

#include "content/world/models/Prop.h"

namespace content::world {

Mesh LeafTree(Detail detail);
Mesh BirchTree(Detail detail);
Mesh PoplarTree(Detail detail);
Mesh FirTree(Detail detail);
Mesh PalmTree(Detail detail);
Mesh Bush(Detail detail);
Mesh GrassTuft();

}  // namespace content::world
