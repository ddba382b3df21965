// The triangles of a cell that vehicles drive on and run into.
#pragma once

#include <memory>

#include "content/kit/Mesh.h"
#include "content/world/plan/Cell.h"
#include "engine/physics/CollisionMesh.h"
#include "engine/render/landscape/LandscapeData.h"

namespace content::world {

struct CellColliders {
    Mesh asphalt, gravel;
    Mesh obstacles;  // walls, rails, houses, poles, and the trunks of the trees near a road
};

CellColliders BuildColliders(const Cell& cell, const engine::LandscapeData& landscape);

/// With the points that coincide joined.
engine::CollisionMesh ToCollisionMesh(const Mesh& mesh);

}  // namespace content::world
