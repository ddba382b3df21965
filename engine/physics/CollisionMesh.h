// Triangles to drive on and run into, with their search tree.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/assets/Bytes.h"
#include "engine/object/Maths.h"

namespace engine {

namespace simulation {
class TriangleTree;
}

/// Making one builds its tree: for a baked one that happens on the loader's thread.
class CollisionMesh {
public:
    /// Three indices a triangle; both of its sides are solid.
    CollisionMesh(std::vector<Vec3> vertices, std::vector<uint32_t> indices);
    ~CollisionMesh();

    static constexpr std::string_view assetType = "collision mesh";
    void Encode(ByteWriter& writer) const;  // to the millimetre
    static CollisionMesh Decode(ByteReader& reader);

    const std::vector<Vec3> vertices;
    const std::vector<uint32_t> indices;

private:
    friend class MeshCollider;
    std::unique_ptr<simulation::TriangleTree> tree;
};

}  // namespace engine
