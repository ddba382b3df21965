// What is old and stands alone. Its stone is the first colour, its roofs the second.
#include "content/world/models/country/Families.h"
#include "content/world/models/towns/Walls.h"

namespace content::world {
namespace {

const Look Weathered{Vec3(0.72f), Made::Facade}, Opening{Hex(0x1A1714), Made::Rubber};

// It reaches far into the ground, for it stands on slopes.
void Battlement(Prop& prop, Vec3 foot, Vec3 size) {
    prop.Wall(Weathered, foot - Up * 8.f, size + Up * 8.f);
    if (prop.IsFar()) return;
    const bool alongX = size.x > size.z;
    const float half = std::max(size.x, size.z) / 2 - 0.7f;
    for (float at : Steps(-half, half, int(half / 1.4f)))
        prop.Block(Weathered, foot + Vec3(alongX ? at : 0, size.y, alongX ? 0 : at), {1.4f, 1, 1.4f});
}

void Courtyard(Prop& prop, Vec2 half, float height) {
    for (float hand : {-1.f, 1.f}) {
        Battlement(prop, {0, 0, hand * half.y}, {2 * half.x, height, 1.4f});
        Battlement(prop, {hand * half.x, 0, 0}, {1.4f, height, 2 * half.y});
    }
}

void Gateway(Prop& prop, Vec3 foot, Vec2 size) {
    prop.Plate(Opening, foot + Up * (size.y / 2 - 1), size + Vec2(0, 2));
    prop.Disc(Opening, foot + Up * size.y, size.x / 2);
}

void Castle(Prop& prop) {
    Courtyard(prop, {16, 11}, 8);
    Gateway(prop, {0, 0, 11.75f}, {3.4f, 3});
    for (Vec3 foot : {Vec3(-16, 0, 11), Vec3(16, 0, 11), Vec3(16, 0, -11)}) {
        prop.Column(Plaster, foot, {{3.6f, -8}, {3, 12}, {3.6f, 13}, {3.6f, 15}}, 16);
        prop.Column(Roofing, foot, {{4.1f, 15}, {0, 22.5f}}, 16);
        prop.Plate(Opening, foot + Vec3(0, 9, 3.15f), {0.5f, 1.6f});
    }
    prop.Block(Plaster, {-9, -8, -5}, {9, 35, 9});
    prop.Block(Weathered, {-9, 24, -5}, {10.4f, 3.4f, 10.4f});
    prop.Taper(Roofing, {-9, 27.4f, -5}, Vec2(11.4f), Vec2(0), 8);
    for (float height : {13.f, 19.f, 25.7f})
        for (float x : {-11.f, -7.f}) prop.Plate(Opening, {x, height, height > 24 ? 0.25f : -0.45f}, {0.8f, 1.6f});
    prop.Storeys(Made::Facade, {4, 0, -4}, {17, 14, 10}, {4.2f, 4.6f});
    prop.GableRoof(Roofing, Plaster, {4, 14, -4}, {17, 6, 10}, 0.4f);
}

void DesertFort(Prop& prop) {
    Courtyard(prop, {17, 14}, 5.5f);
    prop.Block(Plaster, {0, -8, 14}, {9, 17, 3.4f});
    Gateway(prop, {0, 0, 15.75f}, {3.8f, 4});
    for (Vec2 corner : {Vec2(-1, -1), Vec2(1, -1), Vec2(1, 1), Vec2(-1, 1)})
        prop.Column(Plaster, AtHeight(corner * Vec2(17, 14), 0),
                    {{4, -8}, {2.5f, 9}, {2.9f, 9.3f}, {2.9f, 10.4f}, {0, 10.4f}}, 14);
    prop.Block(Plaster, {0, 0, -6}, {11, 7, 11});
    prop.Dome({Hex(0x3C8C92), Made::Plastic}, {0, 7, -6}, 4.6f, 5);
}

void Colonnade(Prop& prop) {
    prop.Wall(Weathered, {0, -2, 0}, {19, 2.4f, 11});
    prop.Block(Plaster, {0, 0.4f, 0}, {17, 0.4f, 9});
    for (int i = 0; i < 10; i++) {
        const float height = i < 3 || i == 5 ? 7 : 1.2f + 4 * Chance(uint32_t(i));
        const Vec3 foot(float(i % 5) * 3.5f - 7, 0.7f, i < 5 ? 3.f : -3.f);
        prop.Column(Plaster, foot, {{0.62f, 0}, {0.48f, height}, {0, height}}, 12);
        if (height == 7) prop.Block(Plaster, foot + Up * 6.7f, {1.4f, 0.35f, 1.4f});
    }
    prop.Block(Weathered, {-3.5f, 7.75f, 3}, {8.6f, 1, 1.3f});
    prop.Block(Weathered, {-7, 7.75f, -0.7f}, {1.3f, 1, 6.1f});
    prop.Face(Plaster, {{-7.8f, 8.75f, 3.6f}, {0, 8.75f, 3.6f}, {-1, 10.6f, 3.6f}}, {0, 0, 1});
    for (float x : {2.f, 3.7f}) prop.Roller(Stone, {x, 0.5f, 6.6f + 0.2f * x}, 0.55f, 1.4f);
}

void Aqueduct(Prop& prop) {
    constexpr float Span = 8, Spring = 9, Top = 14.5f, Pier = 2;
    constexpr float Radius = (Span - Pier) / 2;
    for (float x : Steps(-4 * Span, 4 * Span, 8))
        prop.Wall(Weathered, {x, -8, 0}, {Pier, Top + 8 - (x > 3 * Span ? 5 : 0), 2.4f});
    prop.Block(Plaster, {-Span / 2, Top, 0}, {7 * Span + Pier, 1.3f, 2.9f});
    const std::vector<float> angles = Steps(-90, 90, prop.IsFar() ? 4 : 6);
    for (float middle : Steps(-3.5f * Span, 2.5f * Span, 6)) {
        for (size_t i = 0; i + 1 < angles.size(); i++) {
            const Vec2 a = Heading(angles[i]) * Radius + Vec2(middle, Spring);
            const Vec2 b = Heading(angles[i + 1]) * Radius + Vec2(middle, Spring);
            for (float z : {-1.1f, 1.1f}) prop.Face(Plaster, {{a, z}, {b, z}, {b.x, Top, z}, {a.x, Top, z}}, {0, 0, z});
            prop.Face(Weathered, {{a, -1.1f}, {b, -1.1f}, {b, 1.1f}, {a, 1.1f}}, -Up);
        }
    }
}

void SeatedKing(Prop& prop, Vec3 foot) {
    prop.Wall(Weathered, foot - Up * 2.f, {4, 3.2f, 6});
    prop.Block(Plaster, foot + Vec3(0, 1.2f, -1), {3.4f, 3, 3.4f});
    prop.Taper(Plaster, foot + Vec3(0, 4.2f, -1.4f), {2.2f, 1.5f}, {3.3f, 1.6f}, 3.4f);
    prop.Taper(Weathered, foot + Vec3(0, 7.6f, -1.6f), {2.7f, 1.2f}, {1.5f, 1.2f}, 2.3f);
    prop.Column(Plaster, foot + Vec3(0, 7.7f, -1), {{0.4f, 0}, {0.72f, 0.7f}, {0.7f, 2}, {0.9f, 3}, {0, 3.6f}}, 10);
    for (float hand : {-1.f, 1.f}) {
        prop.Block(Plaster, foot + Vec3(0.62f * hand, 1.2f, 1.3f), {0.95f, 3.7f, 1.2f}, 0.2f);
        prop.Beam(Plaster, foot + Vec3(1.6f * hand, 7.2f, -1.3f), foot + Vec3(1.2f * hand, 4.7f, 0.6f), 0.7f);
    }
}

void PylonTemple(Prop& prop) {
    for (float hand : {-1.f, 1.f}) {
        const Vec3 foot(12 * hand, -4, 0);
        prop.Taper(Plaster, foot, {20, 9}, {15.5f, 4.5f}, 21);
        prop.Taper(Weathered, foot + Up * 21.f, {15.5f, 4.5f}, {17, 6}, 1.3f);
        prop.Obstacle(foot, {20, 9, 9});
        for (float x : {-4.f, 4.f}) prop.Plate(Opening, foot + Vec3(x, 17.5f, 2.75f), {0.9f, 1.4f});
        if (!prop.IsFar()) SeatedKing(prop, {6.5f * hand, 0, 8});
        prop.Taper(Plaster, {15 * hand, -2, 12}, Vec2(2.2f), Vec2(1.3f), 20);
        prop.Taper(Weathered, {15 * hand, 18, 12}, Vec2(1.3f), Vec2(0), 1.6f);
        for (float z : Steps(-8, -24, 4))
            prop.Column(Plaster, {13 * hand, -2, z}, {{1.1f, 0}, {0.9f, 9}, {1.6f, 10.5f}}, 10);
        prop.Block(Weathered, {13 * hand, 8.5f, -15}, {2.6f, 1.4f, 22});
    }
    prop.Block(Weathered, {0, -2, 0}, {8, 13, 6});
    prop.Plate(Opening, {0, 3, 3.05f}, {3.6f, 9});
}

void RoyalTombs(Prop& prop) {
    constexpr float Foundation = 16;
    for (Vec3 tomb : {Vec3(-8, 52, -6), Vec3(52, 30, 8), Vec3(-60, 19, 16)}) {  // y is its height
        const float height = tomb.y + Foundation;
        prop.Taper(Plaster, {tomb.x, -Foundation, tomb.z}, Vec2(1.45f * height), Vec2(0), height);
        prop.Obstacle({tomb.x, 0, tomb.z}, {1.3f * tomb.y, 8, 1.3f * tomb.y});
    }
}

// The shader draws its stones, and lights it at night.
PropRecipe OfMasonry(const char* name, int reach, void (*build)(Prop&)) {
    return {name, reach, [build](Prop& prop) {
                build(prop);
                Clad(prop, Masonry::Ashlar, true);
            }};
}

void StoneCircle(Prop& prop) {
    const Look grey{Hex(0x7E7C74), Made::Wall};
    for (int i = 0; i < 9; i++) {
        Prop gate(prop.detail);
        const bool whole = i % 3 != 1;
        for (float x : {-1.3f, 1.3f})
            gate.Taper(grey, {x, -1, 10}, {1.8f, 1.2f}, {1.3f, 0.9f}, whole || x < 0 ? 5.2f : 2.4f);
        if (whole) gate.Block(grey, {0, 4.2f, 10}, {4.4f, 0.9f, 1.1f}, 0.15f);
        prop.Add(gate, At(Vec3(0), 40 * float(i)));
    }
}

}  // namespace

PropRecipes MonumentProps() {
    return {OfMasonry("hill castle", 3, Castle),       OfMasonry("desert fort", 3, DesertFort),
            OfMasonry("ruin", 3, Colonnade),           OfMasonry("old aqueduct", 3, Aqueduct),
            OfMasonry("pylon temple", 3, PylonTemple), OfMasonry("royal tombs", 4, RoyalTombs),
            {"stone circle", 3, StoneCircle}};
}

}  // namespace content::world
