// The front room of a police station. It is entered from +z; the game writes the station's name at "canvas".
#include "content/fleet/Palette.h"
#include "content/kit/ModelAssets.h"

namespace content {
using namespace palette;
namespace {

constexpr vec3 Room{9, 3.2f, 7};
constexpr uint32_t PoliceBlue = 0x1746A8;

void AddShell(Model& office) {
    const vec3 half = Room / 2.f;
    office.mesh.Box(Matt(0x8A8E90), {0, -0.04f, 0}, {Room.x, 0.1f, Room.z}, 0);
    office.mesh.Box(Matt(0xE4E4DE), {0, Room.y, 0}, {Room.x, 0.1f, Room.z}, 0);
    for (float x : {-2.2f, 2.2f}) office.mesh.Box(Shining(0xFFF3DC), {x, Room.y - 0.07f, 0}, {0.3f, 0.04f, 4}, 0);
    const Bounds walls[] = {{{-half.x, 0, -half.z}, {half.x, Room.y, 0.2f - half.z}},
                            {{-half.x, 0, -half.z}, {0.2f - half.x, Room.y, half.z}},
                            {{half.x - 0.2f, 0, -half.z}, {half.x, Room.y, half.z}}};
    for (const Bounds& wall : walls) {
        office.mesh.Box(Matt(0xD2D6D2), wall.Centre(), wall.Size(), 0);
        office.mesh.Box(Matt(PoliceBlue), wall.Centre() - vec3(0, 0.5f, 0),
                        {wall.Size().x + 0.02f, 0.25f, wall.Size().z + 0.02f}, 0);
        office.AddBox("Wall", wall);
    }
    office.mesh.Text(Matt(PoliceBlue), "POLICE", Facing({0, 2.5f, 0.2f - half.z}, {0, 0, 1}), {0, 0}, 0.45f);
}

void AddFurniture(Model& office) {
    Mesh& mesh = office.mesh;
    mesh.Box(Matt(0x24364E), {0, 0.52f, -1.2f}, {4.4f, 1.04f, 0.6f}, 0.02f);
    mesh.Box(Wood, {0, 1.07f, -1.2f}, {4.6f, 0.06f, 0.8f}, 0.02f);
    office.AddBox("Counter", {{-2.3f, 0, -1.6f}, {2.3f, 1.1f, -0.8f}});
    for (float x : {-1.2f, 1.2f}) {
        mesh.Box(Black, {x, 1.38f, -1.3f}, {0.56f, 0.36f, 0.04f});
        mesh.Box(Black, {x, 1.16f, -1.28f}, {0.08f, 0.14f, 0.06f});
    }
    for (float x : {-3.7f, -3.1f, 3.1f, 3.7f}) {
        mesh.Box(Grey, {x, 0.75f, -3}, {0.56f, 1.5f, 0.6f}, 0.02f);
        for (float y : Steps(0.3f, 1.3f, 3)) mesh.Box(Alu, {x, y, -2.69f}, {0.2f, 0.03f, 0.03f}, 0);
    }
    for (float z : Steps(0.4f, 2.2f, 3)) {
        mesh.Box(Plastic(PoliceBlue), {-3.95f, 0.45f, z}, {0.48f, 0.06f, 0.52f}, 0.02f);
        mesh.Box(Plastic(PoliceBlue), {-4.2f, 0.72f, z}, {0.06f, 0.44f, 0.52f}, 0.02f);
        mesh.Box(Steel, {-4, 0.21f, z}, {0.3f, 0.42f, 0.05f}, 0);
    }
    mesh.Box(Wood, {4.28f, 1.9f, 1}, {0.04f, 1, 2}, 0);
    for (float z : Steps(0.3f, 1.7f, 3))
        mesh.Box(White, {4.25f, 1.9f + 0.1f * std::sin(z * 9), z}, {0.01f, 0.42f, 0.3f}, 0);
}

void BakePoliceOffice(Baking& baking) {
    Model office{.name = "PoliceDepartmentInterior", .material = "world/buildings"};
    AddShell(office);
    AddFurniture(office);
    office.collider = Bounds{Room * vec3(-0.5f, 0, -0.5f), Room * vec3(0.5f, 1, 0.5f)};
    office.trigger = true;
    office.Add("Light", vec3(0, 2.7f, 0.5f)).lamp = {Hex(0xFFF3DC), 3, 9};
    office.Add("canvas", At({0, 1.9f, -3.25f}, 180)).Hidden();
    AddModel(baking, office);
}

RECIPE({.pack = "police-office",
        .sources = WithKitSources({"content/extras/PoliceOffice.cpp", "content/fleet/Palette.h"}),
        .bake = BakePoliceOffice});

}  // namespace
}  // namespace content
