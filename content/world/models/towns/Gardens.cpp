// Front gardens, between a home and the pavement.
#include "content/world/models/towns/Walls.h"

namespace content::world {
namespace {

const Look Leaves{Hex(0x34442A), Made::Leaf};
constexpr float GardenDepth = 5.7f, GardenHalf = 6.9f, Gate = 1.1f;

void AddPathAndBeds(Prop& prop) {
    prop.Block({Hex(0x9A948A), Made::Wall}, {0, -0.8f, 3}, {1.8f, 0.78f, 6});
    for (float x : {-3.2f, 3.f}) {
        if (!prop.IsNear()) return;
        prop.Taper(Leaves, {x, -0.5f, 4.2f}, {2.6f, 1.4f}, {1.9f, 0.7f}, 0.85f);
        for (float offset : {-0.7f, 0.f, 0.7f})
            prop.Flowers(x < 0 ? 0xC84A70 : 0xE0C040, {x + offset, 0.1f, 4.2f}, 1.3f);
    }
}

// A low gate of boards between two posts.
void AddWicket(Prop& prop) {
    const float width = 2 * Gate - 0.24f;
    for (float hand : Hands) prop.Block(Whitewash, {hand * (Gate - 0.05f), -0.6f, GardenDepth}, {0.14f, 1.8f, 0.14f});
    for (float up : {0.25f, 0.7f}) prop.Plate(Whitewash, {0, up, GardenDepth - 0.03f}, {width, 0.09f});
    for (float x : Steps(0.08f - width / 2, width / 2 - 0.08f, 7))
        prop.Plate(Whitewash, {x, 0.49f, GardenDepth}, {0.12f, 0.74f});
}

// Along the pavement and back to the house.
void AddBorder(Prop& prop, const Look& look, float height, float thickness) {
    for (float hand : Hands) {
        const Vec2 front(GardenHalf - Gate, thickness), side(thickness, GardenDepth);
        prop.Taper(look, {hand * (GardenHalf + Gate) / 2, -0.8f, GardenDepth - thickness / 2}, front,
                   front - thickness * 0.3f, height + 0.8f);
        if (prop.IsNear() && hand < 0)
            prop.Taper(look, {hand * (GardenHalf - thickness / 2), -0.8f, GardenDepth / 2}, side,
                       side - thickness * 0.3f, height + 0.75f);
    }
    AddPathAndBeds(prop);
}

void HedgedGarden(Prop& prop) {
    AddBorder(prop, Leaves, 0.7f, 0.8f);
    if (prop.IsNear()) AddWicket(prop);
}

// Of flat iron, between the pillars.
void AddIronGate(Prop& prop, float z) {
    const float width = 2 * Gate - 0.5f;
    for (float up : {0.2f, 1.15f}) prop.Plate(Steel, {0, up, z}, {width, 0.07f});
    for (float x : Steps(-width / 2 + 0.03f, width / 2 - 0.03f, 10))
        prop.Plate(Steel, {x, 0.72f, z}, {x * x < 0.01f ? 0.12f : 0.035f, 1.35f});
}

void WalledGarden(Prop& prop) {
    constexpr float Height = 1.4f, Thick = 0.35f, Middle = GardenDepth - Thick / 2;
    AddBorder(prop, Plaster, Height, Thick);
    for (float hand : Hands) {
        prop.Block(Stone, {hand * Gate, -0.5f, GardenDepth - 0.2f}, {0.5f, 2.3f, 0.5f});
        if (!prop.IsNear()) continue;
        prop.Taper(Stone, {hand * Gate, 1.8f, GardenDepth - 0.2f}, Vec2(0.66f), Vec2(0.1f), 0.28f);
        AddCornice(prop, Stone, {hand * (GardenHalf + Gate) / 2, Height - 0.04f, Middle},
                   {GardenHalf - Gate, 0.1f, Thick + 0.12f});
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
    const int pickets = prop.IsNear() ? 16 : 3;
    for (float hand : Hands) {
        for (float y : {0.25f, 0.7f})
            prop.Plate(Whitewash, {hand * (GardenHalf + Gate) / 2, y, GardenDepth}, {GardenHalf - Gate, 0.1f});
        for (float x : Steps(Gate, GardenHalf, pickets)) {
            if (prop.IsNear())
                AddPicket(prop, hand * x, 1.02f);
            else
                prop.Plate(Whitewash, {hand * x, 0.2f, GardenDepth + 0.02f}, {0.15f, 1.6f});
        }
    }
    AddPathAndBeds(prop);
    if (prop.IsNear()) AddWicket(prop);
}

}  // namespace

PropRecipes GardenProps() {
    return {{"garden", 0, HedgedGarden}, {"walled garden", 0, WalledGarden}, {"fenced garden", 0, FencedGarden}};
}

}  // namespace content::world
