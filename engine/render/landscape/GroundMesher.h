// Turns a tile's grid of heights into as few triangles as its form and its colours need.
#pragma once

#include "engine/render/landscape/LandscapeData.h"

namespace engine {

/// Adds vertices to the mesh and their triangles to the list, with skirts that hide the seams between tiles of
/// different fineness. The ground stays as near to its heights as on a tile of that level, or who stands on a wide one
/// would sink in; near paving within a fiftieth of such a tile's squares.
void MeshGround(const LandscapeTile& tile, const GroundPatch& patch, int level, MeshData& mesh,
                std::vector<uint32_t>& triangles);

}  // namespace engine
