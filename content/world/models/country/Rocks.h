// Stone that stands free of the ground, with flat faces. It takes a placed thing's first colour.
#pragma once

#include "content/world/models/Prop.h"

namespace content::world {

/// For the plants' shader.
Mesh LooseStone(Detail detail);

}  // namespace content::world
