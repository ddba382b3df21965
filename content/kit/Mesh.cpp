#include "content/kit/Mesh.h"

#include <array>

namespace content {
namespace {

constexpr std::array Lists{&Mesh::solid, &Mesh::decal, &Mesh::glass};

std::vector<uint32_t>& ListFor(Mesh& mesh, Made made) { return mesh.*Lists[size_t(RangeKindOf(made))]; }

}  // namespace

uint32_t Mesh::Point(vec3 position, vec3 normal, const Look& look, vec2 uv) {
    vertices.push_back({.position = position, .normal = normal, .uv = uv, .color = look.color, .made = look.made});
    return uint32_t(vertices.size() - 1);
}

void Mesh::Triangle(uint32_t a, uint32_t b, uint32_t c) {
    const vec3 origin = vertices[a].position;
    const vec3 face = glm::cross(vertices[b].position - origin, vertices[c].position - origin);
    if (glm::dot(face, face) < 1e-16f) return;
    if (glm::dot(face, vertices[a].normal + vertices[b].normal + vertices[c].normal) < 0) std::swap(b, c);
    std::vector<uint32_t>& list = ListFor(*this, vertices[a].made);
    list.insert(list.end(), {a, b, c});
}

void Mesh::Quad(uint32_t a, uint32_t b, uint32_t c, uint32_t d) {
    Triangle(a, b, c);
    Triangle(a, c, d);
}

void Mesh::Add(const Mesh& part, const mat4& place) {
    const auto base = uint32_t(vertices.size());
    vertices.insert(vertices.end(), part.vertices.begin(), part.vertices.end());
    for (auto list : Lists)
        for (uint32_t index : part.*list) (this->*list).push_back(base + index);
    Move(base, place);
}

void Mesh::Move(size_t firstVertex, const mat4& place) {
    const mat3 turn = glm::transpose(glm::inverse(mat3(place)));
    for (MeshPoint& vertex : std::span(vertices).subspan(firstVertex)) {
        vertex.position = Placed(place, vertex.position);
        vertex.normal = glm::normalize(turn * vertex.normal);
    }
    if (glm::determinant(mat3(place)) > 0) return;
    for (auto member : Lists) {
        std::vector<uint32_t>& list = this->*member;
        for (size_t i = 0; i < list.size(); i += 3)
            if (list[i] >= firstVertex) std::swap(list[i + 1], list[i + 2]);
    }
}

void Mesh::Mirror(size_t firstVertex) {
    const size_t end = vertices.size();
    const auto shift = uint32_t(end - firstVertex);
    for (size_t i = firstVertex; i < end; i++) {
        MeshPoint twin = vertices[i];
        twin.position.x = -twin.position.x;
        twin.normal.x = -twin.normal.x;
        vertices.push_back(twin);
    }
    for (auto member : Lists) {
        std::vector<uint32_t>& list = this->*member;
        for (size_t i = 0, count = list.size(); i < count; i += 3)
            if (list[i] >= firstVertex)
                list.insert(list.end(), {list[i] + shift, list[i + 2] + shift, list[i + 1] + shift});
    }
}

void Mesh::GroundShade(vec3 center, vec2 size) {
    auto corner = [&](vec2 uv) {
        return Point(center + vec3(uv.x * size.x, 0, uv.y * size.y) * 0.5f, {0, 1, 0}, {vec3(0), Made::Shade}, uv);
    };
    Quad(corner({-1, -1}), corner({1, -1}), corner({1, 1}), corner({-1, 1}));
}

Bounds Mesh::Extent() const {
    Bounds bounds;
    for (const MeshPoint& vertex : vertices) bounds.Add(vertex.position);
    return bounds;
}

MeshData ToMeshData(const Mesh& mesh) {
    Mesh copy = mesh;
    const Mesh used = Take(copy, [](const MeshPoint&, vec3) { return true; });
    MeshData data;
    for (const MeshPoint& point : used.vertices)
        data.vertices.push_back(
            {point.position, point.normal, point.uv, PackColor(point.color, point.light), point.made});
    for (auto list : Lists) data.AddTriangles(used.*list);
    return data;
}

Mesh Take(Mesh& from, const std::function<bool(const MeshPoint&, vec3)>& wanted) {
    constexpr uint32_t Unused = ~0u;
    std::array<Mesh, 2> heaps;
    std::array<std::vector<uint32_t>, 2> newIndices;
    newIndices.fill(std::vector<uint32_t>(from.vertices.size(), Unused));
    for (auto member : Lists) {
        const std::vector<uint32_t>& list = from.*member;
        for (size_t i = 0; i < list.size(); i += 3) {
            const std::span corners = std::span(list).subspan(i, 3);
            vec3 middle(0);
            for (uint32_t corner : corners) middle += from.vertices[corner].position / 3.f;
            const size_t heap = wanted(from.vertices[corners[0]], middle) ? 1 : 0;
            for (uint32_t corner : corners) {
                uint32_t& index = newIndices[heap][corner];
                if (index == Unused) {
                    index = uint32_t(heaps[heap].vertices.size());
                    heaps[heap].vertices.push_back(from.vertices[corner]);
                }
                (heaps[heap].*member).push_back(index);
            }
        }
    }
    from = std::move(heaps[0]);
    return std::move(heaps[1]);
}

}  // namespace content
