#include "engine/physics/CollisionMesh.h"

#include "engine/assets/Deltas.h"
#include "engine/physics/simulation/Geometry.h"

namespace engine {

CollisionMesh::CollisionMesh(std::vector<Vec3> newVertices, std::vector<uint32_t> newIndices)
    : vertices(std::move(newVertices)), indices(std::move(newIndices)) {
    if (indices.size() % 3 != 0 || std::ranges::any_of(indices, [&](uint32_t i) { return i >= vertices.size(); }))
        throw InputError("The triangles of a collision mesh do not fit its ", vertices.size(), " vertices");
    if (!indices.empty()) tree = std::make_unique<simulation::TriangleTree>(*this);
}

CollisionMesh::~CollisionMesh() = default;

constexpr float BakedStep = 1.0f / 1024;

void CollisionMesh::Encode(ByteWriter& writer) const {
    for (int axis = 0; axis < 3; ++axis) {
        std::vector<float> values;
        for (const Vec3& vertex : vertices) values.push_back(vertex[axis]);
        writer.Write(PackRounded(values, BakedStep));
    }
    writer.Write(PackDeltas(std::vector<int32_t>(indices.begin(), indices.end())));
}

CollisionMesh CollisionMesh::Decode(ByteReader& reader) {
    std::vector<Vec3> vertices;
    for (int axis = 0; axis < 3; ++axis) {
        const std::vector<float> values = UnpackRounded(reader.Get<Bytes>(), BakedStep);
        vertices.resize(values.size());
        for (size_t i = 0; i < values.size(); ++i) vertices[i][axis] = values[i];
    }
    const std::vector<int32_t> indices = UnpackDeltas(reader.Get<Bytes>());
    return {std::move(vertices), {indices.begin(), indices.end()}};
}

}  // namespace engine
