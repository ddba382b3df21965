#include "engine/render/Shapes.h"

namespace engine {
namespace {

constexpr int Sides = 32;

class Builder {
public:
    Builder(Color color, Made made) : color(PackColor(color.Linear())), made(made) {}

    /// `at` gets u and v from 0 to 1. The triangles turn themselves to face along their normals.
    Builder& Grid(glm::ivec2 squares, const std::function<Vertex(Vec2)>& at) {
        const auto first = uint32_t(mesh.vertices.size());
        for (int row = 0; row <= squares.y; ++row) {
            for (int column = 0; column <= squares.x; ++column) {
                const Vertex vertex = at(Vec2(column, row) / Vec2(squares));
                mesh.vertices.push_back({vertex.position, vertex.normal, vertex.uv, color, made});
            }
        }
        const uint32_t stride = squares.x + 1;
        for (int square = 0; square < squares.x * squares.y; ++square) {
            const uint32_t corner = first + square / squares.x * stride + square % squares.x;
            Triangle(corner, corner + 1, corner + stride + 1);
            Triangle(corner, corner + stride + 1, corner + stride);
        }
        return *this;
    }

    MeshData Finish() {
        mesh.AddTriangles(triangles);
        return std::move(mesh);
    }

private:
    void Triangle(uint32_t a, uint32_t b, uint32_t c) {
        const std::vector<Vertex>& all = mesh.vertices;
        const Vec3 facing = glm::cross(all[b].position - all[a].position, all[c].position - all[a].position);
        if (glm::dot(facing, all[a].normal + all[b].normal + all[c].normal) < 0) std::swap(b, c);
        triangles.insert(triangles.end(), {a, b, c});
    }

    glm::u8vec4 color;
    Made made;
    MeshData mesh;
    std::vector<uint32_t> triangles;
};

Vec2 Round(float turns) { return {std::cos(turns * 2 * Pi), std::sin(turns * 2 * Pi)}; }

}  // namespace

MeshData BoxMesh(Vec3 size, Color color, Made made) {
    Builder builder(color, made);
    for (const Vec3& normal : {Axis::Right, -Axis::Right, Axis::Up, Axis::Down, Axis::Forward, -Axis::Forward}) {
        const Vec3 down = normal.y == 0 ? Axis::Down : -Axis::Forward;
        const Vec3 right = glm::cross(down, normal);
        builder.Grid({1, 1}, [&](Vec2 uv) {
            return Vertex{(normal * 0.5f + right * (uv.x - 0.5f) + down * (uv.y - 0.5f)) * size, normal, uv};
        });
    }
    return builder.Finish();
}

MeshData SphereMesh(float radius, Color color, Made made) {
    const auto at = [radius](Vec2 uv) {
        const Vec2 around = Round(uv.x), down = Round(uv.y / 2);
        const Vec3 normal(around.x * down.y, down.x, around.y * down.y);
        return Vertex{normal * radius, normal, uv};
    };
    return Builder(color, made).Grid({Sides, Sides / 2}, at).Finish();
}

MeshData CylinderMesh(float radius, float length, Color color, Made made) {
    Builder builder(color, made);
    builder.Grid({Sides, 1},
                 [&](Vec2 uv) { return Vertex{{(uv.y - 0.5f) * length, Round(uv.x) * radius}, {0, Round(uv.x)}, uv}; });
    for (const float side : {-1.0f, 1.0f}) {
        builder.Grid({Sides, 1}, [&](Vec2 uv) {
            return Vertex{{side * length / 2, Round(uv.x) * radius * uv.y}, {side, 0, 0}, uv};
        });
    }
    return builder.Finish();
}

MeshData FloorMesh(Vec2 size, Color color, Made made) {
    const auto at = [size, made](Vec2 share) {
        const Vec2 place = (share - 0.5f) * size;
        return Vertex{{place.x, 0, place.y}, Axis::Up, made == Made::Ground ? Vec2(0) : place};
    };
    return Builder(color, made).Grid({8, 8}, at).Finish();
}

MeshData QuadMesh(Vec2 size) {
    const auto at = [size](Vec2 uv) { return Vertex{{Vec2(uv.x - 0.5f, 0.5f - uv.y) * size, 0}, -Axis::Forward, uv}; };
    return Builder({}, Made::Matt).Grid({1, 1}, at).Finish();
}

MeshData ConeMesh() {
    const auto at = [](Vec2 uv) { return Vertex{{Round(uv.x) * uv.y, uv.y}, {Round(uv.x), 0}, uv}; };
    return Builder({}, Made::Matt).Grid({Sides / 2, 4}, at).Finish();
}

MeshRenderer& AddShape(Object* parent, MeshData mesh, Vec3 localPosition, std::string_view shader) {
    Object& object = Object::Create("Shape", parent);
    object.SetLocalPosition(localPosition);
    MeshRenderer& renderer = object.Add<MeshRenderer>();
    renderer.mesh = MakeMesh(std::move(mesh));
    renderer.OwnMaterial().SetShader(shader);
    return renderer;
}

}  // namespace engine
