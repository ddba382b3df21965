// The ferry. Its origin is the edge of the quay, its deck lies level with it, and its bow points out to sea.
#include "content/world/models/lots/Fittings.h"
#include "content/world/models/lots/Hulls.h"
#include "content/world/plan/towns/HouseKits.h"
#include "content/world/templates/Templates.h"

namespace content::world {
namespace {

constexpr float Stern = 9, Bow = 104, HalfBeam = 10;

Prop Hull() {
    const Look navy{Hex(0x16304E), Made::Plastic}, deck{Hex(0x3E5A4C), Made::Wall};
    constexpr float Freeboard = 5;
    Prop below, hull;
    AddHull(below, {Bow - Stern, HalfBeam, Freeboard, 3.5f, navy, deck});
    hull.Add(below, At({0, -Freeboard, Stern}));
    hull.Obstacle({0, -2, (Stern + 80) / 2}, {2 * HalfBeam, 2, 80 - Stern});
    for (float hand : {-1.f, 1.f}) {
        hull.Wall(Whitewash, {hand * (HalfBeam - 1), 0, 44}, {1.9f, 6.5f, 70});
        hull.Plate(HouseOrange, {hand * (HalfBeam + 0.02f), 3.6f, 44}, {70, 0.6f}, {hand, 0, 0});
        hull.Words(navy, "RIGWAY  FERRIES", {hand * (HalfBeam - 0.05f), 1.6f, 44}, 1.9f, {hand, 0, 0});
        Railing(hull, Whitewash, {{hand * HalfBeam, 6.5f, Stern}, {hand * HalfBeam, 6.5f, 80}});
        Railing(hull, Whitewash, {{0, 12.7f, 38.5f}, {hand * 9.5f, 12.7f, 38.5f}, {hand * 9.5f, 12.7f, 70}});
        Ribs(hull, Whitewash, {hand * (HalfBeam - 1.95f), 3.25f, 44}, {70, 6.5f}, {-hand, 0, 0}, 2.5f);
        hull.Plate(Warning, {hand * (HalfBeam - 1.97f), 0.6f, 44}, {70, 0.5f}, {-hand, 0, 0});
        for (float z : Steps(42, 72, 3)) hull.Plate(Glowing(0xFFF3DC), {hand * 3, 6.18f, z}, {0.3f, 4}, -Up);
        for (float y : {8.1f, 11.f}) Glazing(hull, {hand * 9, y, 59}, {37, 1.3f}, {hand, 0, 0}, 2);
        for (float y : {8.1f, 11.f}) Glazing(hull, {0, y, 59 + hand * 20}, {16, 1.3f}, {0, 0, hand}, 2);
        const Vec3 rig(hand * 5.6f, 0, 70);
        Include(hull, "parked rig", rig);
        Include(hull, HaulierModel(Tongue::English), rig);
        hull.Plate(Warning, {hand * 2.6f, 0.03f, 42}, {0.18f, 64}, Up);
        hull.Taper(HouseOrange, {hand * 7, 12.7f, 46}, {3, 6}, {2.2f, 4}, 6);
        hull.mesh.Ball(HouseOrange, {hand * 10.2f, 8.4f, 58}, {1.2f, 1.1f, 4}, 10);
    }
    hull.Wall(Whitewash, {0, 0, 78}, {2 * HalfBeam - 0.2f, 6.5f, 2});
    hull.Block(Whitewash, {0, 6.2f, 59}, {2 * HalfBeam, 0.3f, 42});
    hull.Block(Whitewash, {0, 6.5f, 59}, {18, 6, 40});
    hull.Block(navy, {0, 6.5f, Stern + 1}, {2 * HalfBeam, 1.8f, 1.6f}, 0.08f);
    hull.Words(Lettered, "WELCOME ABOARD", {0, 7.4f, Stern + 0.2f}, 0.9f, -Ahead);
    hull.Block(Whitewash, {0, 12.5f, 59}, {19, 0.2f, 41});
    hull.Block(Whitewash, {0, 12.7f, 74}, {21, 2.8f, 7});
    hull.Block(DarkGlass, {0, 13.8f, 74}, {21.1f, 1.2f, 7.1f});
    hull.Block(Whitewash, {0, 15.5f, 74}, {21.6f, 0.3f, 7.6f});
    hull.Beam(Whitewash, {0, 15.8f, 73}, {0, 23, 72}, 0.3f);
    Repaint(hull, 0, 0xC8501C);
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
