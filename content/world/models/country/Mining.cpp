// What lies along the special roads.
#include "content/world/models/country/Families.h"

namespace content::world {
namespace {

Look Marble(uint32_t block) { return {Hex(0xD2D0C8) * (0.72f + 0.28f * Chance(block)), Made::Wall}; }

void MarbleBlocks(Prop& prop) {
    for (int i = 0; i < 7; i++) {
        const Vec3 foot(float(i % 4) * 2.7f - 4 + float(i / 4), float(i / 4) * 2.4f - 0.8f, float(i % 2) * 0.5f);
        prop.Wall(Marble(uint32_t(i)), foot, {2.5f, i < 4 ? 2.4f : 1.6f, 3.4f}, 0.06f);
    }
}

void Heap(Prop& prop, uint32_t colour) {
    for (Vec3 foot : {Vec3(-1.5f, -1.5f, 0), Vec3(2.5f, -3, 1)})
        prop.Column({Hex(colour), Made::Matt}, foot, {{9.5f, -3}, {1, 5.6f}, {0, 6}}, 18);
    prop.Obstacle({0, 0, 0}, {8, 3, 7});
}

// It pours what it carries on a heap of the first colour.
void Conveyor(Prop& prop) {
    const Vec3 low(-19, 0.5f, 0), high(8, 14, 0);
    for (float z : {-0.7f, 0.7f}) {
        for (float rise : {0.f, 1.3f}) prop.Beam(Warning, low + Vec3(0, rise, z), high + Vec3(0, rise, z), 0.25f);
        for (float part : Steps(0, 0.9f, prop.IsFar() ? 1 : 9))
            prop.Beam(Warning, mix(low, high, part) + Vec3(0, 0, z), mix(low, high, part + 0.1f) + Vec3(0, 1.3f, z),
                      0.12f);
        for (float part : {0.3f, 0.62f}) {
            const Vec3 top = mix(low, high, part);
            prop.Beam(Steel, top + Vec3(0, 0, z), {top.x, -6, 4 * z}, 0.3f);
        }
    }
    prop.Beam(Tyre, low + Up * 0.4f, high + Up * 0.4f, 0.9f);
    prop.Wall(Steel, low - Up * 6.f, {4, 8.5f, 4});
    prop.Column(Plaster, {9, 0, 0}, {{17, -6}, {1, 10}, {0, 10.5f}}, 22);
    prop.Obstacle({9, 0, 0}, {14, 4, 14});
}

void Headframe(Prop& prop) {
    const Look brick{Hex(0x7E4A38), Made::Wall};
    prop.Wall(brick, {0, -8, -12}, {12, 15, 9});
    prop.GableRoof(Roofing, brick, {0, 7, -12}, {12, 3, 9}, 0.4f);
    for (float x : {-2.5f, 2.5f}) {
        for (float z : {-10.f, 0.f, 5.f}) prop.Beam(SignalRed, {x, -6, z}, {x * 0.7f, 24, 2}, 0.6f);
        prop.Roller(Steel, {x * 0.4f, 26, 2}, 2.6f, 0.3f, 20);
    }
    for (float y : {8.f, 16.f, 23.5f})
        prop.Block(SignalRed, {0, y, 2 - (24 - y) * 0.16f}, {5, 0.4f, 3 + (24 - y) * 0.5f});
}

void DeadTree(Prop& prop) {
    const Look charred{Hex(0x2A2522), Made::Matt};
    prop.Column(charred, {0, 0, 0}, {{0.34f, -1}, {0.2f, 3}, {0.03f, 8}}, 6);
    for (int i = 0; i < 6; i++) {
        const Vec3 root = Up * (2.2f + 0.75f * float(i)),
                   out = AtHeight(Heading(137.5f * float(i)), 0.35f) * (1.9f - 0.2f * float(i));
        prop.mesh.Tube(charred, {root, root + out, root + out * 1.3f + Up}, 0.06f, 3);
    }
    prop.Obstacle({0, 0, 0}, {0.5f, 3, 0.5f});
}

}  // namespace

PropRecipes MiningProps() {
    return {{"marble blocks", 2, MarbleBlocks},
            {"coal heap", 2, [](Prop& prop) { Heap(prop, 0x1E1E20); }},
            {"ore heap", 2, [](Prop& prop) { Heap(prop, 0x7A4630); }},
            {"stacker", 3, Conveyor},
            {"headframe", 4, Headframe},
            {"dead tree", 1, DeadTree}};
}

}  // namespace content::world
