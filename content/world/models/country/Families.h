// The families of props that CountryProps gathers.
#pragma once

#include "content/world/models/Prop.h"

namespace content::world {

PropRecipes AnimalProps();
PropRecipes MonumentProps();
PropRecipes MiningProps();
PropRecipes RockProps();

/// It is strewn like a plant, and drawn by their shader.
Mesh LooseStone(Detail detail);

}  // namespace content::world
