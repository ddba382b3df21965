#include "engine/physics/CollisionMesh.h"

#include "engine/physics/simulation/Geometry.h"

namespace engine {

CollisionMesh::CollisionMesh(std::vector<Vec3> newVertices, std::vector<uint32_t> newIndices)
    : vertices(std::move(newVertices)), indices(std::move(newIndices)) {
    if (indices.size() % 3 != 0 || std::ranges::any_of(indices, [&](uint32_t i) { return i >= vertices.size(); }))
        throw InputError("The triangles of a collision mesh do not fit its ", vertices.size(), " vertices");
    if (!indices.empty()) tree = std::make_unique<simulation::TriangleTree>(*this);
}

CollisionMesh::~CollisionMesh() = default;

CollisionMesh CollisionMesh::Decode(ByteReader& reader) {
    auto vertices = reader.Get<std::vector<Vec3>>();
    return {std::move(vertices), reader.Get<std::vector<uint32_t>>()};
}

}  // namespace engine
