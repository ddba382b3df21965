// The baked form of a mesh. Positions are whole numbers on a grid that all meshes share, so neighbours meet without
// cracks at any size; the vertex codec makes their unused high bytes almost free.
#include <meshoptimizer.h>

#include "engine/assets/Bytes.h"
#include "engine/render/MeshData.h"

namespace engine {
namespace {

constexpr float UvStep = 1.0f / 8192;
constexpr size_t MostElementsPerByte = 64;  // more than the codecs can pack: a header that claims it is damaged

struct Header {
    uint32_t vertices, indices, ranges, levelDistances, vertexBytes, indexBytes, skinned;
    float step;
};

struct PackedRange {
    uint32_t first, count, level, material, kind;
};

struct PackedVertex {
    glm::ivec3 position;
    glm::ivec2 uv;
    glm::i16vec2 normal;
    glm::u8vec4 color;
    uint32_t made;
    SkinWeights skin;
};

Vec2 Folded(Vec2 point) {
    return (1.0f - glm::abs(Vec2(point.y, point.x))) * Vec2(point.x < 0 ? -1 : 1, point.y < 0 ? -1 : 1);
}

constexpr float NormalSteps = 1023;

/// A direction as a point of an unfolded octahedron.
glm::i16vec2 PackNormal(Vec3 normal) {
    const float sum = std::abs(normal.x) + std::abs(normal.y) + std::abs(normal.z);
    if (!(sum > 0)) return glm::i16vec2(0);
    const Vec2 point = Vec2(normal.x, normal.z) / sum;
    return glm::i16vec2(glm::round((normal.y < 0 ? Folded(point) : point) * NormalSteps));
}

Vec3 UnpackNormal(glm::i16vec2 packed) {
    Vec2 point = Vec2(packed) / NormalSteps;
    const float up = 1 - std::abs(point.x) - std::abs(point.y);
    if (up < 0) point = Folded(point);
    return glm::normalize(Vec3(point.x, up, point.y));
}

std::vector<PackedVertex> PackVertices(const MeshData& mesh, float step) {
    std::vector<PackedVertex> packed(mesh.vertices.size());
    for (size_t i = 0; i < packed.size(); ++i) {
        const Vertex& vertex = mesh.vertices[i];
        packed[i] = {glm::round(vertex.position / step),
                     glm::round(vertex.uv / UvStep),
                     PackNormal(vertex.normal),
                     vertex.color,
                     uint32_t(vertex.made),
                     mesh.skin.empty() ? SkinWeights() : mesh.skin[i]};
    }
    return packed;
}

/// Joins equal vertices, and orders solid triangles and all vertices for the caches of the graphics chip.
void OrderForDrawing(std::vector<PackedVertex>& vertices, std::vector<uint32_t>& indices,
                     std::span<const MeshRange> ranges) {
    std::vector<uint32_t> remap(vertices.size());
    const size_t count = meshopt_generateVertexRemap(remap.data(), indices.data(), indices.size(), vertices.data(),
                                                     vertices.size(), sizeof(PackedVertex));
    meshopt_remapIndexBuffer(indices.data(), indices.data(), indices.size(), remap.data());
    meshopt_remapVertexBuffer(vertices.data(), vertices.data(), vertices.size(), sizeof(PackedVertex), remap.data());
    for (const MeshRange& range : ranges)
        if (range.kind == RangeKind::Solid)
            meshopt_optimizeVertexCache(&indices[range.first], &indices[range.first], range.count, count);
    vertices.resize(meshopt_optimizeVertexFetch(vertices.data(), indices.data(), indices.size(), vertices.data(), count,
                                                sizeof(PackedVertex)));
}

std::vector<uint8_t> EncodeVertices(const std::vector<PackedVertex>& vertices) {
    if (vertices.empty()) return {};
    std::vector<uint8_t> bytes(meshopt_encodeVertexBufferBound(vertices.size(), sizeof(PackedVertex)));
    bytes.resize(
        meshopt_encodeVertexBuffer(bytes.data(), bytes.size(), vertices.data(), vertices.size(), sizeof(PackedVertex)));
    return bytes;
}

std::vector<uint8_t> EncodeIndices(const std::vector<uint32_t>& indices, size_t vertexCount) {
    if (indices.empty()) return {};
    std::vector<uint8_t> bytes(meshopt_encodeIndexBufferBound(indices.size(), vertexCount));
    bytes.resize(meshopt_encodeIndexBuffer(bytes.data(), bytes.size(), indices.data(), indices.size()));
    return bytes;
}

template <class T>
void Append(std::vector<uint8_t>& bytes, const T& value) {
    const auto* first = reinterpret_cast<const uint8_t*>(&value);
    bytes.insert(bytes.end(), first, first + sizeof value);
}

template <class T>
T Take(std::span<const uint8_t>& bytes) {
    T value;
    std::memcpy(&value, bytes.data(), sizeof value);
    bytes = bytes.subspan(sizeof value);
    return value;
}

bool Fits(const Header& header, size_t bytesAfterIt) {
    const size_t needed = header.ranges * sizeof(PackedRange) + header.levelDistances * sizeof(float) +
                          header.vertexBytes + header.indexBytes;
    return needed == bytesAfterIt && header.indices % 3 == 0 &&
           header.vertices <= header.vertexBytes * MostElementsPerByte &&
           header.indices <= header.indexBytes * MostElementsPerByte;
}

bool DecodeVertices(const Header& header, const uint8_t* bytes, MeshData& mesh) {
    if (header.vertices == 0) return true;
    std::vector<PackedVertex> packed(header.vertices);
    if (meshopt_decodeVertexBuffer(packed.data(), packed.size(), sizeof(PackedVertex), bytes, header.vertexBytes) != 0)
        return false;

    mesh.vertices.reserve(packed.size());
    for (const PackedVertex& vertex : packed) {
        if (int(WithoutLines(Made(vertex.made))) >= MadeCount) return false;
        mesh.vertices.push_back({Vec3(vertex.position) * header.step, UnpackNormal(vertex.normal),
                                 Vec2(vertex.uv) * UvStep, vertex.color, Made(vertex.made)});
        if (header.skinned) mesh.skin.push_back(vertex.skin);
    }
    return true;
}

bool DecodeIndices(const Header& header, const uint8_t* bytes, MeshData& mesh) {
    if (header.indices == 0) return true;
    mesh.indices.resize(header.indices);
    return meshopt_decodeIndexBuffer(mesh.indices.data(), header.indices, 4, bytes, header.indexBytes) == 0 &&
           std::ranges::max(mesh.indices) < header.vertices;
}

}  // namespace

std::vector<uint8_t> MeshData::Encode(float step) const {
    std::vector<PackedVertex> packed = PackVertices(*this, step);
    std::vector<uint32_t> order = indices;
    if (!keepVertexOrder && !order.empty()) OrderForDrawing(packed, order, ranges);
    const std::vector<uint8_t> vertexBytes = EncodeVertices(packed);
    const std::vector<uint8_t> indexBytes = EncodeIndices(order, packed.size());

    std::vector<uint8_t> bytes;
    Append(bytes, Header{uint32_t(packed.size()), uint32_t(order.size()), uint32_t(ranges.size()),
                         uint32_t(levelDistances.size()), uint32_t(vertexBytes.size()), uint32_t(indexBytes.size()),
                         !skin.empty(), step});
    for (const MeshRange& range : ranges)
        Append(bytes, PackedRange{range.first, range.count, range.level, range.material, uint32_t(range.kind)});
    for (const float distance : levelDistances) Append(bytes, distance);
    bytes.insert(bytes.end(), vertexBytes.begin(), vertexBytes.end());
    bytes.insert(bytes.end(), indexBytes.begin(), indexBytes.end());
    return bytes;
}

void MeshData::Encode(ByteWriter& writer) const {
    const Bytes bytes = Encode();
    writer.WriteRaw(bytes.data(), bytes.size());
}

std::optional<MeshData> MeshData::Decode(std::span<const uint8_t> bytes) {
    if (bytes.size() < sizeof(Header)) return std::nullopt;
    const auto header = Take<Header>(bytes);
    if (!Fits(header, bytes.size())) return std::nullopt;

    MeshData mesh;
    for (uint32_t i = 0; i < header.ranges; ++i) {
        const auto range = Take<PackedRange>(bytes);
        if (size_t(range.first) + range.count > header.indices || range.kind > uint32_t(RangeKind::Glass))
            return std::nullopt;
        mesh.ranges.push_back(
            {range.first, range.count, uint8_t(range.level), uint8_t(range.material), RangeKind(range.kind)});
    }
    for (uint32_t i = 0; i < header.levelDistances; ++i) mesh.levelDistances.push_back(Take<float>(bytes));

    if (!DecodeVertices(header, bytes.data(), mesh) || !DecodeIndices(header, bytes.data() + header.vertexBytes, mesh))
        return std::nullopt;
    return mesh;
}

}  // namespace engine
