#include "engine/render/MeshData.h"

#include "engine/object/Log.h"

namespace engine {

glm::u8vec4 PackColor(Vec3 linear, float bakedLight) {
    const Vec4 value(glm::sqrt(glm::clamp(linear, 0.0f, 1.0f)), Clamp01(bakedLight));
    return glm::u8vec4(value * 255.0f + 0.5f);
}

void MeshData::AddTriangles(std::span<const uint32_t> triangles, int material) {
    ASSERT(triangles.size() % 3 == 0);
    for (const RangeKind kind : {RangeKind::Solid, RangeKind::Decal, RangeKind::Glass}) {
        const auto first = uint32_t(indices.size());
        for (size_t i = 0; i < triangles.size(); i += 3)
            if (RangeKindOf(vertices.at(triangles[i]).made) == kind)
                indices.insert(indices.end(), triangles.begin() + i, triangles.begin() + i + 3);

        const MeshRange range{first, uint32_t(indices.size()) - first, uint8_t(LevelCount() - 1), uint8_t(material),
                              kind};
        if (range.count > 0) ranges.push_back(range);
    }
}

void MeshData::AddLevel(const MeshData& coarser, float fromDistance) {
    ASSERT(skin.empty() == coarser.skin.empty(), "either all levels of a mesh have a skin or none");
    const auto offset = uint32_t(vertices.size());
    vertices.insert(vertices.end(), coarser.vertices.begin(), coarser.vertices.end());
    skin.insert(skin.end(), coarser.skin.begin(), coarser.skin.end());

    BeginLevel(fromDistance);
    for (const MeshRange& range : coarser.ranges) {
        if (range.level != 0) continue;
        ranges.push_back(
            {uint32_t(indices.size()), range.count, uint8_t(LevelCount() - 1), range.material, range.kind});
        for (uint32_t i = 0; i < range.count; ++i) indices.push_back(coarser.indices[range.first + i] + offset);
    }
}

int MeshData::LevelAt(float distance) const {
    int level = 0;
    while (level < int(levelDistances.size()) && distance >= levelDistances[level]) ++level;
    return level;
}

size_t MeshData::TriangleCount(int level) const {
    size_t count = 0;
    for (const MeshRange& range : ranges)
        if (range.level == level) count += range.count / 3;
    return count;
}

Bounds MeshData::Measure() const {
    Bounds bounds;
    for (const Vertex& vertex : vertices) bounds.Add(vertex.position);
    return bounds;
}

Instance::Instance(const Mat4& pose, Vec3 paint, Vec3 accent, float lamps, float flakes)
    : paint(paint), lamps(lamps), accent(accent), flakes(flakes) {
    for (int row = 0; row < 3; ++row) rows[row] = {pose[0][row], pose[1][row], pose[2][row], pose[3][row]};
}

float Instance::LargestScale() const {
    const Vec4 squares = rows[0] * rows[0] + rows[1] * rows[1] + rows[2] * rows[2];
    return std::sqrt(std::max({squares.x, squares.y, squares.z}));
}

}  // namespace engine
