// Detail levels. Models are heaps of loose pieces, so the smallest pieces go and the others lose corners.
#include <meshoptimizer.h>

#include <algorithm>
#include <map>
#include <numeric>
#include <tuple>

#include "content/kit/Mesh.h"

namespace content {
namespace {

// Triangles of one look that hang together, with every place welded to one vertex.
struct Piece {
    std::vector<MeshPoint> vertices;
    std::vector<uint32_t> indices;
    float area = 0;
    vec3 facing{0};  // as long as the area for a flat piece, nothing for a closed one
};

// For each vertex, the first one of the same place and look.
std::vector<uint32_t> Welded(const Mesh& mesh) {
    std::map<std::tuple<long, long, long, Made, float>, uint32_t> firstAt;
    std::vector<uint32_t> welded;
    for (const MeshPoint& vertex : mesh.vertices) {
        const vec3 p = vertex.position * 2000.f;
        const std::tuple key(std::lround(p.x), std::lround(p.y), std::lround(p.z), vertex.made,
                             glm::dot(vertex.color, vec3(1, 3, 7)));
        welded.push_back(firstAt.try_emplace(key, uint32_t(welded.size())).first->second);
    }
    return welded;
}

std::vector<Piece> LoosePieces(const Mesh& mesh) {
    const std::vector<uint32_t> welded = Welded(mesh);
    std::vector<uint32_t> parent(welded.size());
    std::iota(parent.begin(), parent.end(), 0u);
    auto root = [&](uint32_t vertex) {
        while (parent[vertex] != vertex) vertex = parent[vertex] = parent[parent[vertex]];
        return vertex;
    };
    for (size_t i = 0; i < mesh.solid.size(); i++)
        parent[root(welded[mesh.solid[i]])] = root(welded[mesh.solid[i - i % 3]]);

    constexpr uint32_t None = ~0u;
    std::vector<Piece> pieces;
    std::vector<uint32_t> pieceOfRoot(welded.size(), None);
    std::vector<uint32_t> indexInPiece(welded.size(), None);
    for (uint32_t corner : mesh.solid) {
        const uint32_t vertex = welded[corner];
        uint32_t& which = pieceOfRoot[root(vertex)];
        if (which == None) {
            which = uint32_t(pieces.size());
            pieces.emplace_back();
        }
        Piece& piece = pieces[which];
        if (indexInPiece[vertex] == None) {
            indexInPiece[vertex] = uint32_t(piece.vertices.size());
            piece.vertices.push_back(mesh.vertices[vertex]);
        }
        float& light = piece.vertices[indexInPiece[vertex]].light;
        light = std::max(light, mesh.vertices[corner].light);
        piece.indices.push_back(indexInPiece[vertex]);
    }
    return pieces;
}

vec3 FaceOf(const Piece& piece, const uint32_t* corners) {
    const vec3 origin = piece.vertices[corners[0]].position;
    return glm::cross(piece.vertices[corners[1]].position - origin, piece.vertices[corners[2]].position - origin);
}

void Measure(Piece& piece) {
    for (size_t i = 0; i < piece.indices.size(); i += 3) {
        const vec3 face = FaceOf(piece, &piece.indices[i]) / 2.f;
        piece.area += glm::length(face);
        piece.facing += face;
    }
}

// A stripe or plate would sink into the skin below it once both have lost corners. The smaller it is, the further up
// it lay, so the further it is raised: by up to this many times the error.
constexpr float MostRaise = 2;

void Raise(Piece& piece, float largestArea, float error) {
    if (glm::length(piece.facing) < piece.area * 0.5f) return;
    const float raise = error * std::min(MostRaise, 0.3f * std::log2(largestArea / piece.area));
    for (MeshPoint& point : piece.vertices) point.position += point.normal * raise;
}

constexpr float SmallestKeptLamp = 0.004f;  // square metres

// What is left of a piece when nothing may move by more than `error` metres.
std::vector<uint32_t> Reduced(const Piece& piece, float error) {
    const float area = piece.area;
    const float* positions = &piece.vertices[0].position.x;
    const float size = meshopt_simplifyScale(positions, piece.vertices.size(), sizeof(MeshPoint));
    // At night a vehicle is little but its lamps.
    const Made made = piece.vertices[0].made;
    const bool lamp = (made == Made::LampWhite || made == Made::LampRed) && area > SmallestKeptLamp;
    if (!lamp && (size < error * 4 || area < error * error * 24)) return {};
    // A long thin plate must not be folded away, so the error is also bound by the piece's width.
    const float allowed = std::min(error, area / size * 0.15f);
    std::vector<uint32_t> left(piece.indices.size());
    left.resize(meshopt_simplify(left.data(), piece.indices.data(), piece.indices.size(), positions,
                                 piece.vertices.size(), sizeof(MeshPoint), 0, allowed / size, 0, nullptr));
    return left;
}

// Normals are made anew: shared across soft edges, apart at hard ones.
void AddWithNormals(Mesh& mesh, const Piece& piece, const std::vector<uint32_t>& indices) {
    std::vector<std::vector<vec3>> facesAt(piece.vertices.size());
    for (size_t i = 0; i < indices.size(); i++) facesAt[indices[i]].push_back(FaceOf(piece, &indices[i - i % 3]));
    std::map<std::tuple<uint32_t, float, float, float>, uint32_t> made;
    for (size_t i = 0; i < indices.size(); i++) {
        const vec3 own = FaceOf(piece, &indices[i - i % 3]);
        if (glm::length(own) < 1e-10f) continue;
        vec3 sum(0);
        for (vec3 face : facesAt[indices[i]])
            if (glm::dot(face, own) > 0.72f * glm::length(face) * glm::length(own)) sum += face;
        const auto [entry, isNew] = made.try_emplace({indices[i], sum.x, sum.y, sum.z}, uint32_t(mesh.Mark()));
        if (isNew) {
            mesh.vertices.push_back(piece.vertices[indices[i]]);
            mesh.vertices.back().normal = glm::normalize(sum);
        }
        mesh.solid.push_back(entry->second);
    }
}

}  // namespace

Mesh Simplified(const Mesh& mesh, size_t triangles) {
    if (mesh.solid.size() / 3 <= triangles) return mesh;
    Mesh opaque = mesh;
    Mesh simple =
        Take(opaque, [](const MeshPoint& corner, vec3) { return RangeKindOf(corner.made) != RangeKind::Solid; });
    std::vector<Piece> pieces = LoosePieces(opaque);
    float largestArea = 0;
    for (Piece& piece : pieces) {
        Measure(piece);
        largestArea = std::max(largestArea, piece.area);
    }

    std::vector<std::vector<uint32_t>> reduced(pieces.size());
    const float size = glm::length(opaque.Extent().Size());
    float error = size * 0.0004f;
    for (;; error *= 1.4f) {
        size_t left = 0;
        for (size_t i = 0; i < pieces.size(); i++) {
            reduced[i] = Reduced(pieces[i], error);
            left += reduced[i].size() / 3;
        }
        if (left <= triangles || error > size * 0.04f) break;
    }
    for (MeshPoint& point : simple.vertices)
        if (point.made == Made::Decal || point.made == Made::Neon) point.position += point.normal * error * MostRaise;
    for (size_t i = 0; i < pieces.size(); i++) {
        if (reduced[i].empty()) continue;
        Raise(pieces[i], largestArea, error);
        AddWithNormals(simple, pieces[i], reduced[i]);
    }
    return simple;
}

}  // namespace content
