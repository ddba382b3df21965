// A model as plain numbers: what recipes write, packs hold, and a Mesh draws. Needs neither engine nor graphics.
#pragma once

#include <optional>
#include <span>
#include <vector>

#include <glm/gtc/type_precision.hpp>

#include "engine/object/Maths.h"
#include "engine/render/Made.h"

namespace engine {

class ByteWriter;

struct Vertex {
    Vec3 position{0};
    Vec3 normal{0, 1, 0};
    Vec2 uv{0};
    glm::u8vec4 color{255};  // see PackColor
    Made made = Made::Matt;
    uint8_t spare[3] = {};
};

/// The square root of linear light, and in the last byte the share of the sky that the point sees. To the shaders of
/// ground and buildings a share below a third means "in a tunnel": no sun.
glm::u8vec4 PackColor(Vec3 linear, float bakedLight = 1);

struct SkinWeights {
    glm::u8vec4 joints{0};
    glm::u8vec4 weights{255, 0, 0, 0};  // together 255
};

/// Triangles that are drawn in one call.
struct MeshRange {
    uint32_t first = 0;  // into the indices
    uint32_t count = 0;
    uint8_t level = 0;
    uint8_t material = 0;  // into the renderer's materials
    RangeKind kind = RangeKind::Solid;
};

struct MeshData {
    static constexpr std::string_view assetType = "mesh";

    /// Sorts the triangles into solid, decal and glass by their first vertex, and adds them to the newest level.
    /// They are wound so that cross(b - a, c - a) points outwards.
    void AddTriangles(std::span<const uint32_t> triangles, int material = 0);
    /// The triangles that are added from now on take over at that distance in metres.
    void BeginLevel(float fromDistance) { levelDistances.push_back(fromDistance); }
    /// The finest level of another mesh as the next level of this one.
    void AddLevel(const MeshData& coarser, float fromDistance);

    int LevelCount() const { return int(levelDistances.size()) + 1; }
    int LevelAt(float distance) const;
    size_t TriangleCount(int level = 0) const;
    Bounds Measure() const;

    /// The compact form: vertices reordered for drawing, positions on a grid of `step` metres.
    std::vector<uint8_t> Encode(float step = 1.0f / 1024) const;
    void Encode(ByteWriter& writer) const;
    /// Empty if the bytes are damaged. Safe on any thread.
    static std::optional<MeshData> Decode(std::span<const uint8_t> bytes);

    std::vector<Vertex> vertices;
    std::vector<SkinWeights> skin;  // none, or one for each vertex
    std::vector<uint32_t> indices;
    std::vector<MeshRange> ranges;
    std::vector<float> levelDistances;  // where levels 1, 2 ... begin, rising
    bool keepVertexOrder = false;       // for meshes whose vertices are found by number, such as faces that move
};

/// One copy of a mesh in the world.
struct Instance {
    Instance() = default;
    /// Colours are linear light.
    explicit Instance(const Mat4& pose, Vec3 paint = Vec3(1), Vec3 accent = Vec3(1), float lamps = 0, float flakes = 0);

    Vec3 Position() const { return {rows[0].w, rows[1].w, rows[2].w}; }
    Vec3 ToWorld(Vec3 local) const {
        const Vec4 point(local, 1);
        return {glm::dot(rows[0], point), glm::dot(rows[1], point), glm::dot(rows[2], point)};
    }
    float LargestScale() const;

    Vec4 rows[3] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}};
    Vec3 paint{1};
    float lamps = 0;  // 0 off, 1 on
    Vec3 accent{1};
    float flakes = 0;  // of metal in the paint, 0..1
};

}  // namespace engine
