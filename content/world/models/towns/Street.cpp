// What stands on pavements and squares.
#include "content/world/models/Prop.h"

namespace content::world {
namespace {

const Look Foliage{Hex(0x42582E), Made::Matt};

void StreetLamp(Prop& prop) {
    prop.mesh.Tube(Steel, Bend({{0, -0.3f, 0}, {0, 7.9f, 0}, {0, 8.2f, 1.9f}}, 0.9f, prop.IsNear() ? 3 : 1), 0.075f,
                   prop.IsNear() ? 5 : 3);
    prop.Taper(Steel, {0, 8.15f, 2.2f}, {0.3f, 0.8f}, {0.2f, 0.6f}, 0.12f);
    prop.Plate(Shining, {0, 8.15f, 2.2f}, {0.3f, 0.8f}, -Up);
    if (prop.IsNear()) prop.Column(Steel, {0, 0, 0}, {{0.14f, -0.2f}, {0.13f, 0.9f}, {0.07f, 1}}, 6);
    prop.Obstacle({0, 0, 0}, {0.22f, 5, 0.22f});
    prop.Light({0, 8.05f, 2.2f}, 26);
}

void BannerLamp(Prop& prop) {
    StreetLamp(prop);
    for (float x : {-1.f, 1.f}) prop.Plate(Painted, {0, 5.7f, 0.5f}, {0.75f, 1.9f}, {x, 0, 0});
}

void Lantern(Prop& prop) {
    prop.Column(Steel, {0, 0, 0}, {{0.16f, 0}, {0.12f, 0.8f}, {0.05f, 1}, {0.05f, 3.7f}}, 6);
    prop.Taper(Shining, {0, 3.7f, 0}, Vec2(0.22f), Vec2(0.42f), 0.5f);
    prop.Taper(Steel, {0, 4.2f, 0}, Vec2(0.55f), Vec2(0), 0.3f);
    prop.Light({0, 3.9f, 0}, 16);
}

void Bench(Prop& prop) {
    prop.Block(Wood, {0, 0.42f, 0}, {1.8f, 0.06f, 0.5f});
    prop.Block(Wood, {0, 0.58f, -0.25f}, {1.8f, 0.34f, 0.05f});
    for (float x : {-0.75f, 0.75f}) prop.Block(Steel, {x, 0, 0}, {0.06f, 0.44f, 0.5f});
}

void Bin(Prop& prop) { prop.Column(Steel, {0, 0, 0}, {{0.24f, 0}, {0.28f, 0.85f}, {0, 0.95f}}, 8); }

void Planter(Prop& prop) {
    prop.Block(Stone, {0, 0, 0}, {2.4f, 0.45f, 0.9f});
    prop.Taper(Foliage, {0, 0.45f, 0}, {2.2f, 0.8f}, {1.9f, 0.5f}, 0.28f);
    for (int i = 0; i < 7 && prop.IsNear(); i++)
        prop.Taper({Hex(i % 3 ? 0xB82A30 : 0xD9B02A), Made::Matt}, {float(i - 3) * 0.3f, 0.68f, i % 2 ? 0.15f : -0.15f},
                   Vec2(0.28f), Vec2(0), 0.18f);
}

void CafeTable(Prop& prop) {
    prop.Column(Whitewash, {0, 0, 0}, {{0.04f, 0}, {0.04f, 0.7f}, {0.45f, 0.72f}, {0.03f, 0.76f}, {0.03f, 2.2f}}, 6);
    prop.Column(Painted, {0, 0, 0}, {{0, 2.2f}, {1.2f, 2.1f}, {0, 2.6f}}, 8);
    for (float x : {-0.75f, 0.75f}) {
        prop.Block(Wood, {x, 0, 0}, {0.4f, 0.45f, 0.4f});
        prop.Block(Wood, {x * 1.24f, 0.45f, 0}, {0.04f, 0.4f, 0.4f});
    }
}

void MarketStall(Prop& prop) {
    prop.Block(Wood, {0, 0, 0}, {3.4f, 0.85f, 1.4f});
    for (float x : {-1.1f, 0.f, 1.1f})
        prop.Taper({Hex(x < 0   ? 0xC9601E
                        : x > 0 ? 0x5E8A2E
                                : 0xA82222),
                    Made::Matt},
                   {x, 0.85f, 0}, {1, 1.2f}, {0.6f, 0.5f}, 0.2f);
    for (float x : {-1.65f, 1.65f}) prop.Beam(Wood, {x, 0, 0}, {x, 2.7f, 0}, 0.08f);
    prop.GableRoof(Painted, Whitewash, {0, 2.2f, 0}, {3.6f, 0.5f, 2.2f}, 0.2f);
}

void BusStop(Prop& prop) {
    prop.Block(Steel, {0, 2.4f, 0}, {4, 0.1f, 1.6f});
    prop.Block({Hex(0x6E848C), Made::Window}, {0, 0.2f, -0.7f}, {3.8f, 2.2f, 0.04f});
    prop.Block({Hex(0xD98A3C), Made::LampSign}, {1.9f, 0.2f, 0}, {0.1f, 2.2f, 1.3f});
    prop.Block(Wood, {0, 0.45f, -0.45f}, {2.4f, 0.06f, 0.4f});
}

void Fountain(Prop& prop) {
    prop.Column(Stone, {0, 0, 0}, {{3.6f, 0}, {3.7f, 0.8f}, {3.3f, 0.8f}, {3.3f, 0.5f}}, 16);
    prop.Column({Hex(0x3A6A78), Made::Window}, {0, 0, 0}, {{3.3f, 0.6f}, {0, 0.6f}}, 16);
    prop.Column(Stone, {0, 0, 0},
                {{0.7f, 0.5f}, {0.4f, 1.8f}, {1.5f, 2.2f}, {0.3f, 2.3f}, {0.24f, 4.6f}, {0.45f, 4.8f}, {0, 4.8f}});
    prop.Column({Hex(0xC9A040), Made::Metal}, {0, 4.8f, 0},
                {{0.3f, 0}, {0.2f, 0.7f}, {0.32f, 1.2f}, {0.1f, 1.4f}, {0.17f, 1.6f}, {0, 1.8f}}, 8);
    prop.Obstacle({0, 0, 0}, {6.4f, 1.2f, 6.4f});
}

void Flag(Prop& prop) {
    prop.Beam(Whitewash, {0, 0, 0}, {0, 9, 0}, 0.1f);
    for (int fold = 0; fold < 4; fold++) {
        const auto edge = [](int index, float y) {
            return Vec3(float(index) * 0.55f, y - float(index) * 0.08f, index % 2 ? 0.16f : 0);
        };
        for (float z : {-1.f, 1.f})
            prop.Face(Accented, {edge(fold, 7.4f), edge(fold + 1, 7.4f), edge(fold + 1, 8.9f), edge(fold, 8.9f)},
                      {0, 0, z});
    }
}

}  // namespace

PropRecipes StreetProps() {
    return {{"lamp", 1, StreetLamp},
            {"banner lamp", 1, BannerLamp},
            {"lantern", 0, Lantern},
            {"bench", 0, Bench},
            {"bin", 0, Bin},
            {"planter", 0, Planter},
            {"cafe table", 0, CafeTable},
            {"market stall", 0, MarketStall},
            {"bus stop", 0, BusStop},
            {"fountain", 1, Fountain},
            {"flag", 1, Flag}};
}

}  // namespace content::world
