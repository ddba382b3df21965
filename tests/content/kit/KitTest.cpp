#include "content/kit/Kit.h"

#include <gtest/gtest.h>

#include "content/kit/Studio.h"

namespace content {
namespace {

const Look Plain;

vec3 FaceOf(const Mesh& mesh, const std::vector<uint32_t>& list, size_t first) {
    const vec3 origin = mesh.vertices[list[first]].position;
    return glm::cross(mesh.vertices[list[first + 1]].position - origin,
                      mesh.vertices[list[first + 2]].position - origin);
}

// Right only for a closed mesh whose every triangle faces outwards.
float Volume(const Mesh& mesh) {
    float volume = 0;
    for (size_t i = 0; i < mesh.solid.size(); i += 3)
        volume += glm::dot(mesh.vertices[mesh.solid[i]].position + vec3(3, 5, 7), FaceOf(mesh, mesh.solid, i)) / 6;
    return volume;
}

float SurfaceArea(const Mesh& mesh) {
    float area = 0;
    for (size_t i = 0; i < mesh.solid.size(); i += 3) area += glm::length(FaceOf(mesh, mesh.solid, i)) / 2;
    return area;
}

Line3 Square(float z) { return {{0, 0, z}, {1, 0, z}, {1, 1, z}, {0, 1, z}}; }

TEST(Kit, SolidsAreClosedAndFaceOutwards) {
    const Line2 corner{{0, 0}, {2, 0}, {2, 1}, {1, 1}, {1, 3}, {0, 3}};
    const Shell block({{0, 1, 1, 0.01f, -1}, {1, 1, 1, 0.01f, -1}, {2, 1, 1, 0.01f, -1}}, {.bow = 0});
    const struct {
        const char* name;
        std::function<void(Mesh&)> build;
        float volume;
    } cases[] = {
        {"box", [](Mesh& mesh) { mesh.Box(Plain, {1, 2, 3}, {1, 2, 3}, 0.02f); }, 6},
        {"ball", [](Mesh& mesh) { mesh.Ball(Plain, {}, {1, 2, 1}, 64); }, 8 * Pi / 3},
        {"hollow prism", [&](Mesh& mesh) { mesh.Prism(Plain, corner, 1, -1); }, 8},
        {"prism drawn backwards", [&](Mesh& mesh) { mesh.Prism(Plain, {corner.rbegin(), corner.rend()}, 0, 2); }, 8},
        {"lathe", [](Mesh& mesh) { mesh.Lathe(Plain, {{1, 0}, {1, 1}, {-1, 1}, {-1, 0}}, 64); }, 2 * Pi},
        {"tube", [](Mesh& mesh) { mesh.Tube(Plain, {{0, 0, 0}, {0, 3, 0}}, 1, 64); }, 3 * Pi},
        {"sheet", [](Mesh& mesh) { mesh.Sheet(Plain, Arc({0, 0}, 2, 0, 180, 64), 0, 1, -1); }, 1.5f * Pi},
        {"loft", [](Mesh& mesh) { mesh.Loft(Plain, {Square(0), Square(2)}); }, 2},
        {"loft drawn backwards", [](Mesh& mesh) { mesh.Loft(Plain, {Square(2), Square(0)}); }, 2},
        {"mirrored shell",
         [&](Mesh& mesh) {
             block.Wall(mesh, Plain);
             block.Roof(mesh, Plain);
             block.Floor(mesh, Plain);
             mesh.Mirror();
         },
         8},
    };
    for (const auto& [name, build, volume] : cases) {
        Mesh mesh;
        build(mesh);
        EXPECT_NEAR(Volume(mesh), volume, volume * 0.02f) << name;
        mesh.Move(0, Scaled({-1, 1, 1}));
        EXPECT_NEAR(Volume(mesh), volume, volume * 0.02f) << name << ", turned over";
    }
}

TEST(Kit, TextReadsFromLeftToRightForWhoeverFacesIt) {
    for (vec3 normal : {vec3(0, 0, -1), vec3(0, 0, 1), vec3(1, 0, 0), vec3(-1, 0, 0)}) {
        Mesh mesh;
        mesh.Text(Plain, "AB", Facing({}, normal), {}, 1);
        const vec3 readersRight = glm::cross(vec3(0, 1, 0), -normal);
        EXPECT_GT(glm::dot(mesh.vertices.back().position - mesh.vertices.front().position, readersRight), 1);
        EXPECT_GT(glm::dot(FaceOf(mesh, mesh.decal, 0), normal), 0);
    }
}

TEST(Kit, HolesAreCutExactlyFromSkinAndPatch) {
    const Surface wall = Facing({}, {0, 0, 1});
    const std::vector<vec4> window{{0.5f, 0.5f, 1.5f, 1.25f}};
    Mesh skin, stripe;
    skin.Skin(Plain, wall, {0, 2}, {0, 2}, window);
    stripe.Patch(Plain, wall, {{-5, 0}, {5, 0}, {5, 1}, {-5, 1}}, {0, 2}, {0, 2}, window);
    EXPECT_NEAR(SurfaceArea(skin), 3.25f, 1e-4f);
    EXPECT_NEAR(SurfaceArea(stripe), 1.5f, 1e-4f);
}

TEST(Kit, ARoofDarkensWhatStandsBelowIt) {
    Mesh sheltered, open, roof;
    sheltered.Ball(Plain, {0, 0, 0}, vec3(0.2f));
    open.Ball(Plain, {9, 0, 0}, vec3(0.2f));
    roof.Box(Plain, {0, 0.5f, 0}, {4, 0.1f, 4});
    Mesh* const all[] = {&sheltered, &open, &roof};
    BakeLightTogether(all);
    EXPECT_LT(sheltered.vertices.front().light, 0.2f);
    EXPECT_GT(open.vertices.front().light, 0.9f);
}

TEST(Kit, SimplifyingKeepsTheBodyAndDropsTheRivets) {
    Mesh mesh;
    mesh.Ball(Plain, {}, vec3(2), 64);
    for (float x : Steps(-1, 1, 50)) mesh.Box({vec3(1, 0, 0)}, {x, 0, 2}, vec3(0.02f));
    const Mesh simple = Simplified(mesh, 600);
    EXPECT_LE(simple.Triangles(), 600u);
    EXPECT_NEAR(Volume(simple), Volume(mesh), Volume(mesh) * 0.08f);
}

TEST(Kit, APhotographShowsThePaintOnAClearGround) {
    Mesh mesh;
    mesh.Ball({vec3(1), Made::Paint}, {4, 4, 4}, vec3(1));
    const ImageData photo = Photograph(mesh, {.width = 32, .height = 32, .paint = {0.8f, 0.02f, 0.02f}});
    EXPECT_EQ(photo.At(0, 0).a, 0);
    EXPECT_EQ(photo.At(16, 16).a, 1);
    EXPECT_GT(photo.At(16, 16).r, photo.At(16, 16).g + 0.3f);
}

}  // namespace
}  // namespace content
