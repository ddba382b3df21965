// What paint and chrome mirror in the places that have surroundings of their own.
#pragma once

#include "content/bake/Recipe.h"

namespace content {

void AddReflections(Baking& baking);

}  // namespace content
