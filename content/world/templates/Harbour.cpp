// The ferry. Its origin is the edge of the quay, its deck lies level with it, and its bow points out to sea.
#include "content/world/templates/Templates.h"

namespace content::world {
namespace {

constexpr float Stern = 9, Bow = 104, HalfBeam = 10;

Prop Hull() {
    const Look navy{Hex(0x16304E), Made::Plastic}, deck{Hex(0x3E5A4C), Made::Wall};
    const Vec2 outline[] = {{HalfBeam, Stern}, {HalfBeam, 78}, {8, 90}, {4, 99}, {0, Bow}};
    Prop hull;
    for (size_t i = 0; i + 1 < std::size(outline); i++) {
        for (float hand : {-1.f, 1.f}) {
            const Vec2 from = outline[i] * Vec2(hand, 1), to = outline[i + 1] * Vec2(hand, 1), keel(0.85f, 0.95f);
            hull.Face(navy, {AtHeight(from * keel, -8), AtHeight(to * keel, -8), AtHeight(to, 0), AtHeight(from, 0)},
                      {hand, 0, 0});
            hull.Face(Whitewash, {AtHeight(from, 0), AtHeight(to, 0), AtHeight(to, 3), AtHeight(from, 3)},
                      {hand, 0, 0});
            hull.Face(deck, {AtHeight(from, 0), AtHeight(to, 0), {0, 0, to.y}, {0, 0, from.y}}, Up);
        }
    }
    hull.Plate(navy, {0, -4, Stern - 0.5f}, {2 * HalfBeam - 1, 8}, {0, 0, -1});
    hull.Obstacle({0, -2, (Stern + 80) / 2}, {2 * HalfBeam, 2, 80 - Stern});
    for (float hand : {-1.f, 1.f}) {
        hull.Wall(Whitewash, {hand * (HalfBeam - 1), 0, 44}, {1.9f, 6.5f, 70});
        hull.Plate(HouseOrange, {hand * (HalfBeam + 0.02f), 3.6f, 44}, {70, 0.6f}, {hand, 0, 0});
        hull.Words(navy, "RIGWAY  FERRIES", {hand * HalfBeam, 1.6f, 44}, 1.9f, {hand, 0, 0});
        hull.Plate(Warning, {hand * 2.6f, 0.03f, 42}, {0.18f, 64}, Up);
        hull.Taper(HouseOrange, {hand * 7, 12.7f, 46}, {3, 6}, {2.2f, 4}, 6);
        hull.mesh.Ball(HouseOrange, {hand * 10.2f, 8.4f, 58}, {1.2f, 1.1f, 4}, 10);
    }
    hull.Wall(Whitewash, {0, 0, 78}, {2 * HalfBeam - 0.2f, 6.5f, 2});
    hull.Block(Whitewash, {0, 6.2f, 59}, {2 * HalfBeam, 0.3f, 42});
    hull.Storeys(Made::Facade, {0, 6.5f, 59}, {18, 6, 40}, {2, 3}, Vec3(0.8f));
    hull.Block(Whitewash, {0, 12.5f, 59}, {19, 0.2f, 41});
    hull.Storeys(Made::Curtain, {0, 12.7f, 74}, {21, 2.8f, 7}, {1.6f, 2.8f}, Vec3(0.8f));
    hull.Block(Whitewash, {0, 15.5f, 74}, {21.6f, 0.3f, 7.6f});
    hull.Beam(Whitewash, {0, 15.8f, 73}, {0, 23, 72}, 0.3f);
    return hull;
}

Model RoroShip() {
    Model ship = NewTemplate("RoroShip");
    AddProp(ship, "Hull", Hull());
    Prop ramp;
    ramp.Wall({Hex(0x5A6066), Made::Plastic}, {0, -0.38f, Stern / 2 - 0.5f}, {12, 0.4f, Stern + 1});
    for (float hand : {-1.f, 1.f}) ramp.Wall(Warning, {hand * 6, 0, Stern / 2}, {0.25f, 0.6f, Stern});
    AddProp(ship, "shipAnimation", ramp, At({0, 0, Stern}));
    AddZone(ship, "Approach", "RoroShip", {0, 0, -14}, {14, 5, 16});
    AddZone(ship, "insideTrigger", "RoroShipInside", {0, 0, 42}, {15, 5, 12});
    return ship;
}

}  // namespace

Models HarbourTemplates() { return {RoroShip()}; }

}  // namespace content::world
