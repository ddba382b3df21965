// What stands in depots, cargo yards and harbours.
#include "content/world/models/Prop.h"

namespace content::world {
namespace {

constexpr uint32_t Cargo[] = {0x8A3420, 0x1F4476, 0x2C5440, 0xB9B6AE, 0xB08A2A};
const Look Cladding{Hex(0xAEB4B4), Made::Plastic}, Shutter{Hex(0x7C868C), Made::Plastic};

// 44 m of loading docks; its front lies on z = 0.
void Warehouse(Prop& prop) {
    prop.Wall(Cladding, {0, -1, -5}, {44, 10, 10});
    prop.GableRoof({Hex(0x596066), Made::Plastic}, Cladding, {0, 9, -5}, {44, 1.2f, 10}, 0.4f);
    prop.Block(Accented, {0, 6.9f, -5}, {44.1f, 1.5f, 10.1f});
    if (prop.IsFar()) return;
    prop.Words({Hex(0xF6F0E2), Made::LampSign}, "FREIGHT  TERMINAL", {0, 7.65f, 0.06f}, 0.9f);
    prop.Block(Cement, {0, 0, -5}, {44.2f, 1.1f, 10.2f});
    prop.Block(Steel, {0, 5.5f, 0.9f}, {43, 0.2f, 1.8f});
    for (int dock = 0; dock < 6; dock++) {
        const float x = float(dock) * 7.2f - 18;
        prop.Block(Tyre, {x, 1.1f, 0.1f}, {4.1f, 4.1f, 0.4f});
        prop.Plate(Shutter, {x, 2.95f, 0.32f}, {3.2f, 3.6f});
        prop.Words(Steel, std::to_string(dock + 1), {x - 2.9f, 4.2f, 0.02f}, 0.7f);
        for (float y = 1.7f; y < 4.6f && prop.IsNear(); y += 0.6f) prop.Plate(Steel, {x, y, 0.34f}, {3.2f, 0.03f});
        for (float hand : {-1.7f, 1.7f}) prop.Block(Warning, {x + hand, 0.3f, 0.3f}, {0.3f, 0.7f, 0.3f});
    }
    for (float x : {-11.f, 11.f}) {
        prop.Plate(Shining, {x, 5.48f, 1}, {1.4f, 0.4f}, -Up);
        prop.Light({x, 5.3f, 1.2f}, 18);
    }
}

void ContainerAt(Prop& prop, const Look& look, float level) {
    prop.Wall(look, {0, level, 0}, {2.44f, 2.59f, 12.2f});
    const Look groove{look.color * 0.6f, look.made};
    for (float hand : {-1.f, 1.f}) {
        for (float z = -5.6f; z < 5.7f && prop.IsNear(); z += 0.56f)
            prop.Plate(groove, {hand * 1.23f, level + 1.3f, z}, {0.16f, 2.25f}, {hand, 0, 0});
        for (float x = -0.75f; x < 0.8f && prop.IsNear(); x += 0.5f)
            prop.Plate(Galvanised, {x, level + 1.3f, hand * 6.12f}, {0.05f, 2.4f}, {0, 0, hand});
    }
}

void ContainerStack(Prop& prop) {
    ContainerAt(prop, Painted, 0);
    ContainerAt(prop, {Vec3(0.7f, 0.75f, 0.8f), Made::Accent}, 2.62f);
}

// A frame on four legs; the bridge runs along z.
void CraneFrame(Prop& prop, const Look& look, Vec3 size) {
    for (float z : {-size.z / 2, size.z / 2}) {
        for (float x : {-size.x / 2, size.x / 2}) prop.Wall(look, {x, 0, z}, {0.9f, size.y, 0.9f});
        prop.Block(look, {0, size.y - 1, z}, {size.x + 1, 1.1f, 1});
    }
}

void GantryCrane(Prop& prop) {
    CraneFrame(prop, Warning, {15, 13, 43});
    for (float x : {-2.f, 2.f}) {
        prop.Block(Warning, {x, 13, 0}, {0.9f, 1.5f, 45});
        prop.Beam(Steel, {x, 13, 6}, {x, 8.4f, 6}, 0.08f);
    }
    prop.Block(Whitewash, {0, 11.4f, 8.5f}, {3, 3.6f, 2.6f});
    prop.Block(SignalRed, {0, 8, 6}, {12, 0.4f, 2.2f});
}

void HarbourCrane(Prop& prop) {
    const Look blue{Hex(0x24567A), Made::Plastic};
    CraneFrame(prop, blue, {14, 26, 10});
    prop.Block(Whitewash, {0, 27, -9}, {7, 4, 8});
    for (float x : {-2.5f, 2.5f}) {
        prop.Block(SignalRed, {x, 25.6f, 12}, {0.9f, 1.6f, 56});
        prop.Beam(blue, {x * 2.8f, 26, 5}, {x / 2, 41, 3}, 0.7f);
        prop.Beam(blue, {x * 2.8f, 2, -5}, {x * 2.8f, 24, 5}, 0.5f);
        for (float z : {-14.f, 22.f, 38.f}) prop.Beam(Whitewash, {x / 2, 41, 3}, {x, 27, z}, 0.22f);
    }
}

void Floodlight(Prop& prop) {
    prop.Column(Galvanised, {0, 0, 0}, {{0.24f, -0.5f}, {0.1f, 16}}, 8);
    prop.Block(Steel, {0, 16, 0.3f}, {2.8f, 0.3f, 0.7f});
    prop.Plate(Shining, {0, 15.98f, 0.3f}, {2.6f, 0.6f}, -Up);
    prop.Wall(Warning, {0, 0, 0}, {0.8f, 0.9f, 0.8f});
    prop.Light({0, 15.7f, 1}, 55, {1, 0.9f, 0.72f});
}

void Gatehouse(Prop& prop) {
    prop.Wall(Whitewash, {0, 0, 0}, {5, 1.1f, 3.4f});
    prop.Block(DarkGlass, {0, 1.1f, 0}, {4.9f, 1.3f, 3.3f});
    prop.Block(Accented, {0, 2.4f, 0}, {5.8f, 0.5f, 4.2f}, 0.05f);
    for (float x : {-2.43f, 0.f, 2.43f}) prop.Block(Whitewash, {x, 1.1f, 0}, {0.14f, 1.3f, 3.4f});
}

void Pallets(Prop& prop) {
    for (int i = 0; i < 4; i++) {
        const Vec3 foot(float(i % 2) * 1.5f - 0.75f, 0, float(i / 2) * 1.3f - 0.65f);
        prop.Block({Hex(0x9A7C52), Made::Matt}, foot, {1.2f, 0.15f, 1});
        prop.Block(i == 1 ? Painted : Look{Hex(i % 2 ? 0xC9C6BC : 0xA8865A), Made::Matt}, foot + Up * 0.15f,
                   {1.1f, 1.7f - 0.35f * float(i), 0.92f}, 0.04f);
    }
    prop.Obstacle({0, 0, 0}, {2.7f, 1.5f, 2.3f});
}

void Barrels(Prop& prop) {
    for (int i = 0; i < 5; i++)
        prop.Column({Hex(Cargo[i % 3]), Made::Plastic}, AtHeight(Heading(float(i) * 72) * 0.62f, 0),
                    {{0.3f, 0}, {0.3f, 0.9f}, {0, 0.9f}}, 10);
    prop.Obstacle({0, 0, 0}, {1.7f, 0.9f, 1.7f});
}

void Tyres(Prop& prop) {
    for (int i = 0; i < 7; i++)
        prop.Column(Tyre, {float(i % 2) * 1.2f, float(i / 2) * 0.31f, 0},
                    {{0.44f, 0}, {0.52f, 0.15f}, {0.44f, 0.3f}, {0.25f, 0.25f}}, 10);
}

// Pipes or logs, lying along z.
void Pile(Prop& prop, const Look& look, float radius, float length) {
    Prop pile(prop.detail);
    for (int layer = 0; layer < 3; layer++) {
        for (int i = 0; i < 4 - layer; i++)
            pile.Roller(look, {0, radius * (1 + 1.73f * float(layer)), radius * float(2 * i + layer - 3)}, radius,
                        length - 0.3f * float(i % 2), 10);
    }
    pile.Obstacle({0, 0, 0}, {length, radius * 5, radius * 8});
    prop.Add(pile, At({0, 0, 0}, 90));
}

void FuelTank(Prop& prop) {
    prop.mesh.Lathe(Whitewash, {{3.9f, 0}, {3.7f, 0.8f}, {3.2f, 1.3f}, {-3.2f, 1.3f}, {-3.7f, 0.8f}, {-3.9f, 0}},
                    prop.Sides(16), At({0, 1.8f, 0}) * Forward);
    for (float z : {-2.2f, 2.2f}) prop.Block(Cement, {0, 0, z}, {2.2f, 1, 0.5f});
    prop.Obstacle({0, 0, 0}, {2.6f, 3, 7.6f});
}

void Bollard(Prop& prop) { prop.Column(Warning, {0, 0, 0}, {{0.3f, 0}, {0.22f, 0.5f}, {0.38f, 0.62f}, {0, 0.75f}}, 8); }

}  // namespace

PropRecipes YardProps() {
    return {{"warehouse", 4, Warehouse},
            {"container", 2, [](Prop& prop) { ContainerAt(prop, Painted, 0); }},
            {"container stack", 3, ContainerStack},
            {"gantry crane", 3, GantryCrane},
            {"harbour crane", 4, HarbourCrane},
            {"floodlight", 2, Floodlight},
            {"gatehouse", 2, Gatehouse},
            {"pallets", 0, Pallets},
            {"barrels", 0, Barrels},
            {"tyres", 0, Tyres},
            {"pipes", 1, [](Prop& prop) { Pile(prop, {Hex(0x5E4A40), Made::Metal}, 0.5f, 11); }},
            {"logs", 1, [](Prop& prop) { Pile(prop, {Hex(0x86643E), Made::Matt}, 0.28f, 5); }},
            {"fuel tank", 1, FuelTank},
            {"bollard", 0, Bollard}};
}

}  // namespace content::world
