// Front gardens, between a home and the pavement.
#include "content/world/models/towns/Walls.h"

namespace content::world {
namespace {

const Look Leaves{Hex(0x34442A), Made::Leaf};
constexpr float GardenDepth = 5.7f, GardenHalf = 6.9f, Gate = 1.1f;

void AddPathAndBeds(Prop& prop) {
    AddLedge(prop, {Hex(0x9A948A), Made::Wall}, {0, -0.8f, 3}, {1.8f, 0.78f, 6});
    for (float x : {-3.2f, 3.f}) {
        if (!prop.IsNear()) return;
        const Vec3 low(1.3f, -0.5f, 4.9f), high(0.95f, 0.35f, 4.55f), turned(-1, 1, 1), middle(x, 0, 0);
        prop.Face(Leaves, {middle + low * turned, middle + low, middle + high, middle + high * turned}, {0, 0, 1});
        prop.Plate(Leaves, {x, high.y, 4.2f}, {1.9f, 0.7f}, Up);
        for (float offset : {-0.7f, 0.f, 0.7f})
            prop.Flowers(x < 0 ? 0xC84A70 : 0xE0C040, {x + offset, 0.1f, 4.2f}, 1.3f);
    }
}

// Two rails from end to end.
void AddRails(Prop& prop, float width) {
    for (float up : {0.25f, 0.7f}) prop.Plate(Whitewash, {0, up, GardenDepth}, {width, 0.1f});
}

// The boards of a low gate between two posts.
void AddWicket(Prop& prop) {
    const float width = 2 * Gate - 0.24f;
    for (float hand : Hands)
        AddLedge(prop, Whitewash, {hand * (Gate - 0.05f), -0.6f, GardenDepth}, {0.14f, 1.8f, 0.14f});
    for (float x : Steps(0.1f - width / 2, width / 2 - 0.1f, 5))
        prop.Plate(Whitewash, {x, 0.49f, GardenDepth + 0.02f}, {0.15f, 0.74f});
}

// Along the pavement and back to the house.
void AddBorder(Prop& prop, const Look& look, float height, float thickness) {
    for (float hand : Hands) {
        const Vec2 front(GardenHalf - Gate, thickness);
        prop.Taper(look, {hand * (GardenHalf + Gate) / 2, -0.8f, GardenDepth - thickness / 2}, front,
                   front - thickness * 0.3f, height + 0.8f);
    }
    const Vec3 side(thickness / 2 - GardenHalf, height - 0.05f, GardenDepth / 2);
    for (Vec3 out : {Vec3(1, 0, 0), Vec3(-1, 0, 0)}) {
        if (prop.IsNear()) prop.Plate(look, side + out * thickness / 2.f - Up * 0.7f, {GardenDepth, 1.4f}, out);
    }
    if (prop.IsNear()) prop.Plate(look, side, {thickness, GardenDepth}, Up);
    AddPathAndBeds(prop);
}

void HedgedGarden(Prop& prop) {
    AddBorder(prop, Leaves, 0.7f, 0.8f);
    if (!prop.IsNear()) return;
    AddRails(prop, 2 * Gate);
    AddWicket(prop);
}

// Of flat iron, between the pillars.
void AddIronGate(Prop& prop, float z) {
    const float width = 2 * Gate - 0.5f;
    for (float up : {0.2f, 1.15f}) prop.Plate(Steel, {0, up, z}, {width, 0.07f});
    for (float x : Steps(-width / 2 + 0.03f, width / 2 - 0.03f, 6))
        prop.Plate(Steel, {x, 0.72f, z}, {x * x < 0.01f ? 0.12f : 0.05f, 1.35f});
}

// Below a pointed cap.
void AddPillar(Prop& prop, Vec3 foot, Vec2 size) {
    const Vec3 head = foot + Up * size.y;
    for (Vec3 out : Compass) {
        const Vec3 eave = head + out * 0.33f, side = cross(out, Up) * 0.33f;
        prop.Plate(Stone, foot + (out * size.x + Up * size.y) / 2.f, size, out);
        prop.Face(Stone, {eave - side, eave + side, head + Up * 0.28f}, out + Up);
    }
}

void WalledGarden(Prop& prop) {
    constexpr float Height = 1.4f, Thick = 0.35f, Middle = GardenDepth - Thick / 2;
    AddBorder(prop, Plaster, Height, Thick);
    for (float hand : Hands) {
        const Vec3 foot(hand * Gate, -0.5f, GardenDepth - 0.2f), coping(hand * (GardenHalf + Gate) / 2, Height, Middle);
        if (!prop.IsNear()) {
            prop.Block(Stone, foot, {0.5f, 2.3f, 0.5f});
            continue;
        }
        AddPillar(prop, foot, {0.5f, 2.3f});
        const Vec2 size(GardenHalf - Gate, 0.1f);
        for (Vec3 out : {Vec3(0, 0, 1), Vec3(0, 0, -1)}) prop.Plate(Stone, coping + out * Thick * 0.6f, size, out);
        prop.Plate(Stone, coping + Up * 0.05f, {size.x, Thick * 1.2f}, Up);
    }
    if (prop.IsNear()) AddIronGate(prop, Middle);
}

// Pointed, from below the ground up to `height`.
void AddPicket(Prop& prop, float x, float height) {
    constexpr float HalfWidth = 0.07f, Below = -0.6f, Shoulder = 0.09f;
    const Vec3 foot(x, Below, GardenDepth + 0.02f), side(HalfWidth, 0, 0), up = Up * (height - Below);
    prop.Face(Whitewash,
              {foot - side, foot + side, foot + side + up - Up * Shoulder, foot + up, foot - side + up - Up * Shoulder},
              {0, 0, 1});
}

// With a gate that is a little lower, between two posts.
void FencedGarden(Prop& prop) {
    AddPathAndBeds(prop);
    AddRails(prop, 2 * GardenHalf);
    for (float hand : Hands) {
        for (float x : Steps(Gate + 0.4f, GardenHalf, 13)) {
            if (prop.IsNear()) AddPicket(prop, hand * x, 1.02f);
        }
        for (float x : Steps(Gate, GardenHalf, 3)) {
            if (!prop.IsNear()) prop.Plate(Whitewash, {hand * x, 0.2f, GardenDepth + 0.02f}, {0.15f, 1.6f});
        }
    }
    if (prop.IsNear()) AddWicket(prop);
}

}  // namespace

PropRecipes GardenProps() {
    return {{"garden", 0, HedgedGarden}, {"walled garden", 0, WalledGarden}, {"fenced garden", 0, FencedGarden}};
}

}  // namespace content::world
