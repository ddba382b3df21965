// Trees, bushes and grass: cards cut out of the greenery picture, with normals that point away from the crown's
// middle, which gives soft light on a ragged outline.
#pragma once

#include "content/world/models/Prop.h"

namespace content::world {

Mesh LeafTree(Detail detail);
Mesh PoplarTree(Detail detail);
Mesh UmbrellaTree(Detail detail);  // acacia, stone pine
Mesh FirTree(Detail detail);
Mesh PalmTree(Detail detail);
Mesh Bush(Detail detail);

}  // namespace content::world
