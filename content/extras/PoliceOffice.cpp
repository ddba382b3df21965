// The front room of a police station. It is entered from +z; the game writes the station's name at "canvas".
#include "content/fleet/Palette.h"
#include "content/kit/ModelAssets.h"
#include "content/people/Names.h"

namespace content {
using namespace palette;
namespace {

constexpr vec3 Room{9, 3.2f, 7};
constexpr float Wall = 0.2f, SideWall = Room.x / 2 - Wall, BackWall = Wall - Room.z / 2;  // the inner faces
const Look Blue = Plastic(0x1746A8), Navy = Plastic(0x1E2F4A), Gold = Plastic(0xD9AE3C), Paper = Matt(0xECEAE0);

// Along the walls, u runs to the right of whoever looks at them and v is the height.
Surface Back() { return Facing({0, 0, BackWall}, {0, 0, 1}); }
Surface Side(float side) { return Facing({side * SideWall, 0, 0}, {-side, 0, 0}); }

Line2 Oblong(vec2 middle, vec2 size) {
    const vec2 low = middle - size / 2.f, high = middle + size / 2.f;
    return {low, {high.x, low.y}, high, {low.x, high.y}};
}

void AddFloorAndCeiling(Mesh& mesh) {
    constexpr float Tile = 0.5f;
    for (int x = 0; x < int(Room.x / Tile); ++x) {
        for (int z = 0; z < int(Room.z / Tile); ++z) {
            const Surface tile = Facing(vec3(x, 0, z) * Tile + vec3(-Room.x / 2, 0.01f, -Room.z / 2), Axis::Up);
            mesh.Skin(Plastic((x + z) % 2 ? 0x8E9294 : 0x747C84), tile, {0, Tile}, {0, Tile});
        }
    }
    mesh.Box(Matt(0xE4E4DE), {0, Room.y, 0}, {Room.x, 0.1f, Room.z}, 0);
    for (const float x : {-2.6f, 0.f, 2.6f}) {
        for (const float z : {-2.f, 0.f, 2.f})
            mesh.Box(Shining(0xFFF3DC), {x, Room.y - 0.06f, z}, {1.1f, 0.03f, 0.5f}, 0);
    }
}

void AddWalls(Model& office) {
    const vec3 half = Room / 2.f;
    for (const Bounds& wall : {Bounds{{-half.x, 0, -half.z}, {half.x, Room.y, BackWall}},
                               Bounds{{-half.x, 0, -half.z}, {-SideWall, Room.y, half.z}},
                               Bounds{{SideWall, 0, -half.z}, {half.x, Room.y, half.z}}}) {
        office.mesh.Box(Matt(0xD2D6D2), wall.Centre(), wall.Size() - vec3(0.02f, 0, 0.02f), 0);
        office.AddBox("Wall", wall);
    }
    for (const auto& [face, reach] : {std::pair(Back(), SideWall), {Side(-1), half.z}, {Side(1), half.z}}) {
        const std::vector<float> along = Steps(-reach, reach, 16);
        office.mesh.Skin(Navy, face, along, {0, 0.12f});
        office.mesh.Skin(Plastic(0x7F93A8), face, along, {0.12f, 0.6f, 1.05f});
        office.mesh.Skin(Blue, face, along, {1.05f, 1.17f});
        office.mesh.Skin(Plastic(0xDCDAD0), face, along, Steps(1.17f, Room.y, 4));
    }
}

void AddCrest(Mesh& mesh, const Surface& on, vec2 middle, float size) {
    const auto shield = [&](float scale) {
        Line2 outline{{0, -1}, {0.6f, -0.6f}, {0.8f, 0},  {0.8f, 0.8f},
                      {0, 1},  {-0.8f, 0.8f}, {-0.8f, 0}, {-0.6f, -0.6f}};
        for (vec2& point : outline) point = middle + point * size * scale;
        return outline;
    };
    Line2 star;
    for (int i = 0; i < 10; ++i)
        star.push_back(middle + vec2(std::sin(Pi * float(-i) / 5), std::cos(Pi * float(i) / 5)) * size *
                                    (i % 2 ? 0.26f : 0.52f));
    mesh.Panel(Gold, on, shield(1), 0.02f);
    mesh.Panel(Blue, on, shield(0.87f), 0.03f);
    mesh.Panel(Gold, on, star, 0.04f, 0.004f);
}

void AddBackWall(Mesh& mesh) {
    mesh.Panel(Navy, Back(), Rect({0, 2.68f}, {4.4f, 0.62f}, 0.04f), 0.03f);
    mesh.Text(Sign(0xF2F2EE), "POLICE", Lift(Back(), 0.03f), {0, 2.68f}, 0.36f);
    for (const float u : {-1.7f, 1.7f}) AddCrest(mesh, Lift(Back(), 0.03f), {u, 2.68f}, 0.24f);

    mesh.Panel(Grey, Back(), Oblong({3.3f, 1.05f}, {1.1f, 2.2f}), 0.02f);
    mesh.Panel(Wood, Back(), Oblong({3.3f, 1.03f}, {0.94f, 2.1f}), 0.04f);
    mesh.Panel(GlossBlack, Back(), Oblong({3.3f, 1.55f}, {0.5f, 0.6f}), 0.05f);
    mesh.Panel(Alu, Back(), Oblong({2.97f, 1.02f}, {0.14f, 0.03f}), 0.09f);

    const vec2 clock(-3.3f, 2.5f);
    mesh.Panel(Black, Back(), Circle(clock, 0.23f), 0.03f);
    mesh.Panel(White, Back(), Circle(clock, 0.2f), 0.04f);
    mesh.Seam(Lift(Back(), 0.045f), {clock + vec2(-0.09f, 0.06f), clock, clock + vec2(0.13f, 0.1f)}, 0.018f);
}

void AddFiles(Model& office) {
    constexpr uint32_t Spines[] = {0x1746A8, 0xB8281C, 0xD9A018, 0x2F7A4B, 0x26282C};
    Mesh& mesh = office.mesh;
    for (const float x : {2.7f, 3.3f, 3.9f}) {
        mesh.Box(Plastic(0x8A9096), {x, 0.7f, -3}, {0.58f, 1.4f, 0.6f}, 0.02f);
        for (const float y : Steps(0.2f, 1.2f, 3)) {
            mesh.Box(Plastic(0x9CA2A8), {x, y, -2.7f}, {0.5f, 0.29f, 0.03f}, 0.008f);
            mesh.Box(Black, {x, y + 0.05f, -2.68f}, {0.18f, 0.025f, 0.03f}, 0);
        }
    }
    for (uint32_t i = 0; i < 15; ++i) {
        const vec3 middle(2.6f + 0.085f * float(i), 1.56f, -3.05f);
        mesh.Box(Plastic(Spines[size_t(Chance(i) * 4.99f)]), middle, {0.075f, 0.32f, 0.28f}, 0);
        mesh.Box(Paper, middle + vec3(0, 0.05f, 0.14f), {0.045f, 0.13f, 0.005f}, 0);
    }
    office.AddBox("Files", {{2.4f, 0, BackWall}, {SideWall, 1.4f, -2.7f}});
}

void AddCounter(Model& office) {
    Mesh& mesh = office.mesh;
    mesh.Box(Navy, {0, 0.55f, -1.2f}, {4.4f, 0.96f, 0.6f}, 0.02f);
    mesh.Box(Black, {0, 0.05f, -1.22f}, {4.3f, 0.1f, 0.54f}, 0);
    mesh.Box(Wood, {0, 1.06f, -1.2f}, {4.6f, 0.06f, 0.8f}, 0.02f);
    const Surface front = Facing({0, 0, -0.9f}, {0, 0, 1});
    for (int i = 0; i < 72; ++i) {
        const int column = i / 2, row = i % 2;
        if (std::abs(float(column) - 17.5f) < 3) continue;
        mesh.Panel((column + row) % 2 ? White : Blue, front,
                   Oblong({0.12f * (float(column) - 17.5f), 0.54f + 0.12f * float(row)}, vec2(0.12f)), 0.004f, 0);
    }
    AddCrest(mesh, front, {0, 0.58f}, 0.32f);

    for (const float x : {-1.5f, 1.5f}) {
        mesh.Box(Black, {x, 1.38f, -1.3f}, {0.56f, 0.35f, 0.035f});
        mesh.Box(Grey, {x, 1.22f, -1.26f}, {0.06f, 0.28f, 0.04f});
        mesh.Box(Grey, {x, 1.1f, -1.28f}, {0.24f, 0.02f, 0.18f});
        mesh.Box(Paper, {x * 0.55f, 1.1f, -1.02f}, {0.21f, 0.02f, 0.3f}, 0, mat3(Turned(x * 9, Axis::Up)));
    }
    mesh.Box(Black, {2.05f, 1.12f, -1.15f}, {0.2f, 0.06f, 0.2f}, 0.02f);  // the telephone
    mesh.Box(Grey, {2.05f, 1.17f, -1.11f}, {0.23f, 0.04f, 0.055f}, 0.018f);
    mesh.Ball(Chrome, {-0.4f, 1.1f, -0.95f}, vec3(0.05f), 8);
    office.AddBox("Counter", {{-2.3f, 0, -1.6f}, {2.3f, 1.1f, -0.8f}});
}

void AddPlant(Mesh& mesh, vec3 foot) {
    mesh.Lathe(Plastic(0x9A5A3A), {{0.38f, 0}, {0.42f, 0.2f}, {0.42f, 0.23f}, {0, 0.16f}}, 10, At(foot) * Upright);
    for (uint32_t i = 0; i < 16; ++i) {
        const float length = 0.3f + 0.25f * Chance(i);
        Mesh leaf;
        leaf.Ball(Plastic(i % 2 ? 0x3E6634 : 0x557A3C), {0, length, 0}, {0.06f, length, 0.012f}, 6);
        mesh.Add(leaf, At(foot + vec3(0, 0.36f, 0), 137.f * float(i)) * Turned(6 + 2.f * float(i), Axis::Right));
    }
}

// Seats below a map of the district.
void AddWaitingCorner(Model& office) {
    Mesh& mesh = office.mesh;
    mesh.Box(Steel, {-4, 0.38f, 1.3f}, {0.08f, 0.06f, 2.4f}, 0);
    for (const float z : {0.3f, 2.3f}) mesh.Box(Steel, {-4, 0.19f, z}, {0.4f, 0.38f, 0.04f}, 0);
    for (const float z : Steps(0.4f, 2.2f, 3)) {
        mesh.Box(Blue, {-3.95f, 0.45f, z}, {0.48f, 0.06f, 0.52f}, 0.025f);
        mesh.Box(Blue, {-4.2f, 0.74f, z}, {0.06f, 0.42f, 0.52f}, 0.025f);
    }
    office.AddBox("Seats", {{-SideWall, 0, 0.1f}, {-3.7f, 0.5f, 2.5f}});
    AddPlant(mesh, {-3.85f, 0, -0.6f});

    const Surface map = Lift(Side(-1), 0.03f);
    mesh.Panel(Alu, Side(-1), Oblong({1.3f, 1.95f}, {2.1f, 1.25f}), 0.02f);
    mesh.Panel(Matt(0xB9C79A), Side(-1), Oblong({1.3f, 1.95f}, {2, 1.15f}), 0.03f, 0);
    for (int road = 0; road < 5; ++road) {
        Line2 line;
        for (const float along : Steps(-1, 1, 12)) {
            const float aside = 0.4f * float(road - 2) + 0.35f * Noise({along * 1.5f, float(road) * 3});
            line.push_back(vec2(1.3f, 1.95f) +
                           (road % 2 ? vec2(aside, along) : vec2(along, aside)) * vec2(0.98f, 0.48f));
        }
        mesh.Seam(map, line, road == 2 ? 0.06f : 0.025f, Hex(road == 2 ? 0x5A94C4 : 0xC8602A));
        mesh.Panel(Plastic(0xC01818), map, Circle(line[size_t(2 + 2 * road)], 0.025f, 8), 0.02f);
    }
}

// Wanted posters, and a water cooler.
void AddNoticeCorner(Mesh& mesh) {
    mesh.Panel(Wood, Side(1), Oblong({-1.1f, 1.9f}, {2.4f, 1.1f}), 0.03f);
    mesh.Panel(Matt(0xB08A58), Side(1), Oblong({-1.1f, 1.9f}, {2.28f, 0.98f}), 0.035f, 0);
    const Surface sheet = Lift(Side(1), 0.04f);
    for (uint32_t i = 0; i < 4; ++i) {
        const vec2 middle(-1.92f + 0.55f * float(i), 1.8f + 0.2f * Chance(i + 5));
        mesh.Panel(Paper, sheet, Oblong(middle, {0.44f, 0.6f}), 0.002f, 0);
        mesh.Text(Matt(0xA81C18), i == 2 ? "MISSING" : "WANTED", sheet, middle + vec2(0, 0.22f), 0.058f);
        mesh.Panel(Grey, sheet, Rect(middle + vec2(0, 0.06f), {0.13f, 0.17f}, 0.06f), 0.006f, 0);
        mesh.Panel(Grey, sheet, Rect(middle - vec2(0, 0.08f), {0.26f, 0.1f}, 0.04f), 0.006f, 0);
        for (const float v : {-0.19f, -0.24f})
            mesh.Seam(Lift(sheet, 0.004f), {middle + vec2(-0.16f, v), middle + vec2(0.16f, v)});
    }
    mesh.Box(White, {4.05f, 0.5f, -0.9f}, {0.34f, 1, 0.34f}, 0.03f);
    mesh.Box(Grey, {3.88f, 0.76f, -0.9f}, {0.02f, 0.22f, 0.22f}, 0);
    mesh.Lathe({Hex(0x6FB0DC), Made::Window}, {{0.42f, 0}, {0.4f, 0.14f}, {0.1f, 0.14f}, {0, 0.04f}}, 10,
               At({4.05f, 1, -0.9f}) * Upright);
    AddPlant(mesh, {3.85f, 0, 2.8f});
}

void BakePoliceOffice(Baking& baking) {
    Model office{.name = "PoliceDepartmentInterior", .material = people::PersonMaterial};
    for (const auto add : {AddWalls, AddFiles, AddCounter, AddWaitingCorner}) add(office);
    for (const auto add : {AddFloorAndCeiling, AddBackWall, AddNoticeCorner}) add(office.mesh);
    office.mesh.BakeLight(0.6f, false);
    office.collider = Bounds{Room * vec3(-0.5f, 0, -0.5f), Room * vec3(0.5f, 1, 0.5f)};
    office.trigger = true;
    office.Add("Light", vec3(0, 2.4f, 0.9f)).lamp = {Hex(0xFFF3DC), 4.5f, 11};
    office.Add("canvas", At({0, 1.9f, -3.25f}, 180)).Hidden();

    TemplateObject root = Describe(baking, office.name, office);
    root.AddChild("Officer", {0.85f, 0.01f, -1.95f}).basedOn = people::FigureKey(people::OfficerId);
    baking.Add(office.name, Template(root));
}

RECIPE({.pack = "police-office",
        .sources = WithKitSources({"content/extras/PoliceOffice.cpp", "content/fleet/Palette.h",
                                   "content/people/Names.h"}),
        .bake = BakePoliceOffice});

}  // namespace
}  // namespace content
