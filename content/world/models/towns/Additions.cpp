#include "content/world/models/towns/Additions.h"

#include "content/world/models/towns/Walls.h"

namespace content::world {
namespace {

void AddDish(Prop& prop, Vec3 foot) {
    const Vec3 beam = normalize(Vec3(0.55f, 0.6f, 0.6f)), middle = foot + Up * 0.75f;
    prop.Beam(Galvanised, foot, middle, 0.06f);
    for (float side : Hands) prop.Disc(Whitewash, middle + side * 0.02f * beam, 0.55f, side * beam);
}

}  // namespace

void AddStairHead(Prop& prop, Vec3 foot) {
    prop.Taper(Plaster, foot, Vec2(3), Vec2(3), 2.5f);
    if (!prop.IsNear()) return;
    AddCornice(prop, Stone, foot + Up * 2.5f, {3.5f, 0.16f, 3.5f});
    prop.Plate(DarkGlass, foot + Vec3(0.5f, 1.2f, 1.52f), {0.9f, 2.1f});
    AddDish(prop, foot + Vec3(1.2f, 2.66f, 1.2f));
}

void AddWaterTanks(Prop& prop, Vec3 foot) {
    if (!prop.IsNear()) return prop.Column(Whitewash, foot, {{0.8f, 0}, {0.8f, 1.8f}, {0, 2.1f}}, 8);
    for (float x : {-1.f, 0.4f}) {
        prop.Block(Steel, foot + Vec3(x, 0, 0), {1.1f, 0.7f, 1.1f});
        prop.Column(x < 0 ? Whitewash : Tyre, foot + Vec3(x, 0.7f, 0), {{0.6f, 0}, {0.6f, 1.25f}, {0, 1.45f}}, 7);
    }
    const Vec3 panel = foot + Vec3(1.7f, 0, 0.9f), wide(0.6f, 0, 0), back(0, 1.3f, -1.3f);
    prop.Face(DarkGlass, {panel - wide, panel + wide, panel + wide + back, panel - wide + back}, Up);
    prop.Roller(Galvanised, panel + back + Up * 0.2f, 0.28f, 1.5f, 6);
}

void AddCooler(Prop& prop, Vec3 foot) {
    prop.Block(Whitewash, foot, {0.86f, 0.6f, 0.34f});
    prop.Plate(Tyre, foot + Vec3(-0.12f, 0.3f, 0.18f), Vec2(0.46f));
}

void AddBalconyBox(Prop& prop, Vec3 foot, float width, Dice& dice) {
    constexpr uint32_t Colours[] = {0xB4B6AE, 0xC2BDB0, 0x9AA8AC, 0xB0A48E};
    constexpr float Out = 0.9f, Breast = 1.05f, Glass = 1.45f;
    const Look panel{Hex(dice.Pick(Colours)), Made::Matt};
    const bool glazed = dice.Chance(0.35f);
    prop.Plate(Stone, foot + Vec3(0, 0, Out / 2), {width, Out}, -Up);
    for (Vec3 out : Compass) {
        if (out.z < 0) continue;  // the house
        const float length = out.x == 0 ? width : Out;
        const Vec3 side = foot + Vec3(out.x * width / 2, 0, out.x == 0 ? Out : Out / 2);
        prop.Plate(panel, side + Up * Breast / 2.f, {length, Breast}, out);
        if (glazed) AddWall(prop, {Opening::Ribbon, {length, Glass}}, side + Up * Breast, {length, Glass}, out);
    }
}

}  // namespace content::world
