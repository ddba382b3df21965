// What lifts, digs and pulls in a yard.
#include "content/world/models/lots/Fittings.h"

namespace content::world {
namespace {

// Glass all round between four posts, under a roof.
void Cab(Prop& prop, const Look& roof, Vec3 foot, Vec3 size) {
    const Vec2 top = OnMap(size) - 0.2f;
    prop.Taper(DarkGlass, foot, OnMap(size), top, size.y);
    prop.Block(roof, foot + Up * size.y, {top.x + 0.2f, 0.13f, top.y + 0.25f}, 0.05f);
    if (!prop.IsNear()) return;
    for (Vec2 corner : {Vec2(-1, -1), Vec2(1, -1), Vec2(1, 1), Vec2(-1, 1)})
        prop.mesh.Tube(Soot,
                       {foot + AtHeight(corner * OnMap(size) / 2.f, 0), foot + AtHeight(corner * top / 2.f, size.y)},
                       0.055f, 4);
    prop.Block({Hex(0xFF9A20), Made::Screen}, foot + Vec3(top.x / 3, size.y + 0.13f, -top.y / 3), Vec3(0.14f));
}

void Forklift(Prop& prop) {
    prop.mesh.Prism(Warning,
                    {{-1.3f, 0.25f},
                     {0.7f, 0.25f},
                     {0.7f, 1},
                     {0.45f, 0.62f},
                     {-0.1f, 0.62f},
                     {-0.2f, 1},
                     {-1.1f, 1.15f},
                     {-1.3f, 0.95f}},
                    -0.56f, 0.56f, prop.IsNear() ? 0.06f : 0);
    prop.Block(Soot, {0, 2.1f, -0.1f}, {1.05f, 0.06f, 1.3f});
    prop.Block(Soot, {0, 1, -0.55f}, {0.5f, 0.55f, 0.16f});
    prop.Block(Soot, {0, 0.3f, 0.97f}, {1, 0.5f, 0.05f});
    prop.Block(Soot, {0, 2.4f, 0.86f}, {0.8f, 0.12f, 0.12f});
    for (float hand : Hands) {
        prop.Block(Soot, {hand * 0.36f, 0.1f, 0.86f}, {0.1f, 2.4f, 0.16f});
        prop.Beam(Soot, {hand * 0.48f, 1, -0.75f}, {hand * 0.48f, 2.1f, -0.7f}, 0.06f);
        prop.Beam(Soot, {hand * 0.48f, 0.9f, 0.65f}, {hand * 0.48f, 2.1f, 0.5f}, 0.06f);
    }
    prop.Block(Planks, {0, 0.25f, 1.6f}, {1.2f, 0.14f, 1.1f});
    const Look card{Hex(0xA8865A), Made::Matt};
    prop.Block(card, {0, 0.39f, 1.6f}, {1.1f, 0.85f, 1});
    for (Vec3 out : AllRound) {
        const Vec3 middle = Vec3(0, 0.815f, 1.6f) + out * Vec3(0.55f, 0, 0.5f);
        Slats(prop, card, middle, {1, 0.85f}, out, 0.42f);
        if (prop.IsNear()) prop.Plate(Toned(card, 0.45f), middle + out * 0.012f, {0.03f, 0.85f}, out);
    }
    Axle(prop, 0.42f, 0.33f, 1.02f, 0.24f, Whitewash);
    Axle(prop, -0.88f, 0.28f, 1.02f, 0.2f, Whitewash);
    prop.Obstacle({0, 0, 0.4f}, {1.25f, 2.2f, 3.5f});
    Shade(prop, {0, 0, 0.3f}, {1.2f, 3.2f});
}

void Tractor(Prop& prop) {
    const Look blue{Hex(0x2E5E8E), Made::Plastic};
    prop.mesh.Prism(blue, {{0.1f, 0.9f}, {2.15f, 0.9f}, {2.15f, 1.55f}, {1.8f, 1.75f}, {0.1f, 1.85f}}, -0.46f, 0.46f,
                    prop.IsNear() ? 0.1f : 0);
    prop.Block(Soot, {0, 0.5f, 0.5f}, {0.8f, 0.6f, 3.7f});
    prop.Plate(Soot, {0, 1.25f, 2.16f}, {0.62f, 0.5f});
    prop.Block(blue, {0, 1, -0.6f}, {1.25f, 0.55f, 1.5f});
    Cab(prop, Whitewash, {0, 1.55f, -0.6f}, {1.4f, 1.15f, 1.5f});
    prop.Beam(Soot, {0.6f, 1.3f, 0.3f}, {0.6f, 2.9f, 0.3f}, 0.09f);
    for (float hand : Hands)
        prop.mesh.Sheet(blue, Arc({-0.7f, 0.85f}, 0.95f, 35, 165, 4), hand * 0.6f, hand * 1.12f, 0.05f);
    Axle(prop, -0.7f, 0.85f, 1.7f, 0.52f, Whitewash);
    Axle(prop, 1.5f, 0.6f, 1.6f, 0.4f, Whitewash);
    prop.Obstacle({0, 0, 0.35f}, {2.2f, 2.7f, 3.9f});
    Shade(prop, {0, 0, 0.35f}, {2.1f, 3.9f});
}

void Loader(Prop& prop) {
    prop.mesh.Prism(Warning, {{-3.6f, 1.1f}, {1.8f, 0.9f}, {1.6f, 1.8f}, {-0.9f, 1.8f}, {-0.9f, 2.5f}, {-3.4f, 2.3f}},
                    -0.85f, 0.85f, prop.IsNear() ? 0.1f : 0);
    Cab(prop, Warning, {0, 1.8f, -0.1f}, {1.55f, 1.45f, 1.6f});
    prop.mesh.Prism(Steel, {{2.9f, 0.1f}, {4.4f, 0.05f}, {3.4f, 0.5f}, {3.3f, 1.1f}, {3.6f, 1.45f}, {2.8f, 1.1f}},
                    -1.4f, 1.4f, 0);
    prop.Beam(Soot, {0.5f, 2.3f, -1.7f}, {0.5f, 3.3f, -1.7f}, 0.13f);
    for (float hand : Hands) {
        prop.mesh.Tube(Warning, {{hand * 0.6f, 2, 1}, {hand * 0.6f, 1.6f, 2.2f}, {hand * 0.6f, 0.6f, 2.9f}}, 0.2f, 4);
        prop.Plate(Soot, {hand * 0.86f, 2, -2.3f}, {1.6f, 0.4f}, {hand, 0, 0});
    }
    for (float z : {-1.8f, 1.45f}) Axle(prop, z, 0.82f, 2.1f, 0.62f, Warning);
    prop.Obstacle({0, 0, 0.3f}, {2.8f, 3, 7.8f});
    Shade(prop, {0, 0, 0}, {2.6f, 7});
}

void Dumper(Prop& prop) {
    prop.Block(Soot, {0, 0.9f, 0}, {2, 1.2f, 7.4f});
    prop.mesh.Prism(Warning,
                    {{-4.4f, 3.1f},
                     {-1.5f, 2.2f},
                     {1.3f, 2.3f},
                     {1.9f, 4.35f},
                     {4, 4.45f},
                     {4, 4.6f},
                     {1.4f, 4.6f},
                     {1, 4.1f},
                     {-4.2f, 3.9f}},
                    -2.2f, 2.2f, prop.IsNear() ? 0.1f : 0);
    prop.Taper(Plaster, {0, 3.9f, -1.5f}, {4, 4.8f}, {1, 1.6f}, 1);
    prop.Block(Warning, {0, 2.45f, 3}, {4.3f, 0.25f, 2.2f});
    prop.Block(Warning, {0, 1, 3.5f}, {2.1f, 1.45f, 1.2f});
    prop.Plate(Soot, {0, 1.75f, 4.11f}, {1.6f, 1.1f});
    Cab(prop, Warning, {-1.2f, 2.7f, 2.9f}, {1.6f, 1.35f, 1.6f});
    Railing(prop, Soot, {{-0.3f, 2.7f, 4.05f}, {2.1f, 2.7f, 4.05f}, {2.1f, 2.7f, 2}});
    for (float hand : Hands) Ribs(prop, Warning, {hand * 2.2f, 3.35f, -0.8f}, {3.8f, 1}, {hand, 0, 0}, 0.8f);
    for (float z : {-2, 2}) Axle(prop, z, 1.15f, 3.3f, 1, Warning);
    prop.Obstacle({0, 0, 0}, {4.4f, 4, 8.4f});
    Shade(prop, {0, 0, 0}, {4.2f, 8});
}

void SnowCrawler(Prop& prop) {
    for (float hand : Hands)
        prop.mesh.Prism(Tyre, {{-1.7f, 0}, {1.6f, 0}, {2.1f, 0.55f}, {1.8f, 0.85f}, {-1.9f, 0.85f}, {-2.1f, 0.45f}},
                        hand * 0.7f, hand * 1.55f, 0);
    prop.Block(SignalRed, {0, 0.8f, 0}, {2.2f, 0.7f, 3.8f}, 0.1f);
    Cab(prop, SignalRed, {0, 1.5f, 0.8f}, {2.1f, 1, 2});
    prop.mesh.Sheet(Warning, {{2.9f, 0.05f}, {2.55f, 0.4f}, {2.55f, 0.8f}, {2.8f, 1.15f}}, -1.8f, 1.8f, 0.08f);
    prop.Obstacle({0, 0, 0.4f}, {3.4f, 2.5f, 5});
    Shade(prop, {0, 0, 0}, {3, 4.4f});
}

}  // namespace

PropRecipes MachineProps() {
    return {{"forklift", 0, Forklift},
            {"tractor", 1, Tractor},
            {"loader", 1, Loader},
            {"dumper", 2, Dumper},
            {"snow crawler", 1, SnowCrawler}};
}

}  // namespace content::world
