// Turns a tile's grid of heights into as few triangles as its form and its colours need.
#pragma once

#include "engine/render/landscape/LandscapeData.h"

namespace engine {

/// Adds vertices to the mesh and their triangles to the list, with skirts that hide the seams between tiles of
/// different fineness. Near paving the ground stays within a fiftieth of a square of its heights.
void MeshGround(const LandscapeTile& tile, const GroundPatch& patch, MeshData& mesh, std::vector<uint32_t>& triangles);

}  // namespace engine
