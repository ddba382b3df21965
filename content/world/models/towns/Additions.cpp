#include "content/world/models/towns/Additions.h"

#include "content/world/models/towns/Walls.h"

namespace content::world {
namespace {

void AddDish(Prop& prop, Vec3 foot) {
    const Vec3 beam = normalize(Vec3(0.55f, 0.6f, 0.6f)), middle = foot + Up * 0.7f;
    prop.Plate(Galvanised, foot + Up * 0.3f, {0.06f, 0.6f});
    for (float side : Hands) AddRound(prop, Whitewash, middle + side * 0.02f * beam, 0.55f, side * beam);
}

}  // namespace

void AddStairHead(Prop& prop, Vec3 foot, bool dish) {
    prop.Taper(Plaster, foot, Vec2(3), Vec2(3), 2);
    if (!prop.IsNear()) return;
    prop.Plate(DarkGlass, foot + Vec3(0.5f, 0.9f, 1.52f), {0.9f, 1.8f});
    if (dish) AddDish(prop, foot + Vec3(1.2f, 2, 1.2f));
}

void AddWaterTanks(Prop& prop, Vec3 foot) {
    if (!prop.IsNear()) return prop.Column(Whitewash, foot, {{0.8f, 0}, {0.8f, 1.8f}, {0, 2.1f}}, 8);
    prop.Column(Whitewash, foot, {{0.7f, 0}, {0.7f, 1.5f}, {0, 1.8f}}, 6);
    const Vec3 panel = foot + Vec3(-1.8f, 0, 0.9f), wide(0.6f, 0, 0), back(0, 1.2f, -1.2f);
    prop.Face(DarkGlass, {panel - wide, panel + wide, panel + wide + back, panel - wide + back}, Up);
    const Vec3 boiler = panel + back + Up * 0.15f;
    prop.mesh.Tube(Whitewash, {boiler - wide * 1.2f, boiler + wide * 1.2f}, 0.28f, 5);
}

void AddCooler(Prop& prop, Vec3 foot) {
    const Vec3 size(0.86f, 0.6f, 0.34f);
    AddRelief(prop, Whitewash, foot, size);
    prop.Plate(Whitewash, foot, OnMap(size), -Up);
    prop.Plate({Hex(0x7A8084), Made::Matt}, foot + Vec3(-0.12f, 0.3f, 0.18f), Vec2(0.42f));
}

void AddBalconyBox(Prop& prop, Vec3 foot, float width, Dice& dice) {
    constexpr uint32_t Colours[] = {0xA8AAA4, 0xB5B0A4, 0x909EA3, 0xA69A88};
    const Vec3 size(width, 1.05f, 0.9f), middle = foot + Vec3(0, 0, size.z / 2);
    AddRelief(prop, {Hex(dice.Pick(Colours)), Made::Matt}, middle, size);
    prop.Plate(Stone, middle, OnMap(size), -Up);
}

}  // namespace content::world
