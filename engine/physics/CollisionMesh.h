// Triangles to drive on and run into, with their search tree.
#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/object/Maths.h"

namespace engine {

namespace simulation {
class TriangleTree;
}

/// Making one builds its tree, on whichever thread: large ones belong on a loader's.
class CollisionMesh {
public:
    /// Three indices a triangle; both of its sides are solid.
    CollisionMesh(std::vector<Vec3> vertices, std::vector<uint32_t> indices);
    ~CollisionMesh();

    const std::vector<Vec3> vertices;
    const std::vector<uint32_t> indices;

private:
    friend class MeshCollider;
    std::unique_ptr<simulation::TriangleTree> tree;
};

}  // namespace engine
