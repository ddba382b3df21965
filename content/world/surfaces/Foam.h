// White water, where something stands in it.
#pragma once

#include "content/kit/Mesh.h"

namespace content::world {

/// Along a line on the water. It thins out to the right of it.
void AddFoam(Mesh& mesh, const Line3& line, float width);

}  // namespace content::world
