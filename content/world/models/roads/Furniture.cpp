// What stands beside roads: posts, poles, masts, and the fittings of tunnels.
#include "content/world/models/Prop.h"
#include "content/world/plan/roads/Way.h"

namespace content::world {
namespace {

const Look Weathered{Hex(0x6E7376), Made::Plastic}, Ink{Hex(0x14161A), Made::Matt};

// Its head and its band fall towards the road, which lies at -x.
void MarkerPost(Prop& prop) {
    prop.Block(Whitewash, {0, -0.5f, 0}, {0.12f, 1.46f, 0.1f});
    prop.Block(Ink, {0, 0.55f, 0}, {0.135f, 0.24f, 0.11f});
    for (MeshPoint& point : prop.mesh.vertices)
        if (point.position.y > 0) point.position.y += 0.7f * point.position.x;
    for (float z : {-1.f, 1.f})
        prop.Plate({Hex(0xFFD9A0), Made::Plastic}, {0, 0.66f, z * 0.06f}, {0.05f, 0.14f}, {0, 0, z});
    prop.Reflector({0, 0.66f, 0}, Barrier::Steel);
}

void Pole(Prop& prop) {
    prop.Column(Wood, {0, 0, 0}, {{0.16f, -1}, {0.1f, 9.2f}}, 6);
    prop.Block(Wood, {0, 8.55f, 0}, {2.2f, 0.12f, 0.12f});
    for (float x : {-0.95f, 0.95f})
        prop.Taper({Hex(0x6E7F86), Made::Plastic}, {x, 8.66f, 0}, Vec2(0.12f), Vec2(0.04f), 0.2f);
    prop.Obstacle({0, 0, 0}, {0.3f, 5, 0.3f});
}

// Behind the beam of a guard rail, which runs along x.
void RailPost(Prop& prop, Vec3 foot = {0, 0, -0.09f}) {
    if (!prop.IsFar()) prop.Taper(Weathered, foot - Up * 0.5f, {0.1f, 0.12f}, {0.1f, 0.12f}, 1.26f);
}

void AddReflector(Prop& prop, Vec3 middle, Barrier barrier, Vec3 facing) {
    const Look look{Hex(barrier == Barrier::Median ? 0xE89A20 : 0xE8E8E0), Made::Plastic};
    for (float hand : {-1.f, 1.f}) prop.Plate(look, middle + facing * hand * 0.01f, {0.07f, 0.13f}, facing * hand);
    prop.Reflector(middle, barrier);
}

// One between two beams, which it holds at arm's length.
void DividerPost(Prop& prop) {
    if (prop.IsFar()) return;
    prop.Taper(Weathered, {0, -0.5f, 0}, {0.12f, 0.1f}, {0.12f, 0.1f}, 1.26f);
    prop.Block(Weathered, {0, 0.56f, 0}, {0.48f, 0.14f, 0.07f});
}

// One for each side of a hedge.
void HedgePosts(Prop& prop) {
    Prop post(prop.detail);
    RailPost(post, Vec3(0));
    for (float x : {0.09f - PlantedRailAside, PlantedRailAside - 0.09f}) prop.Add(post, At({x, 0, 0}, 90));
}

void RailingPost(Prop& prop) { prop.Block(Weathered, {0, 0.45f, -0.28f}, {0.09f, 0.7f, 0.09f}); }

// Lines on an upright front, as wide as a seventh of `size`. Letters would cost their tile a draw of their own.
void Strokes(Prop& prop, const Look& look, const std::vector<Line2>& lines, Vec3 middle, float size, Vec3 outwards) {
    const Vec3 right = cross(outwards, Up) * size, up = Up * size;
    for (const Line2& line : lines)
        for (size_t i = 0; i + 1 < line.size() && prop.IsNear(); i++) {
            const Vec2 run = normalize(line[i + 1] - line[i]) * 0.07f, side(run.y, -run.x);
            const auto at = [&](Vec2 p) { return middle + right * p.x + up * p.y; };
            prop.Face(look,
                      {at(line[i] - run - side), at(line[i] - run + side), at(line[i + 1] + run + side),
                       at(line[i + 1] + run - side)},
                      outwards);
        }
}

void Telephone(Prop& prop) {
    const Look blue{Hex(0x1058B0), Made::LampSign}, white{Hex(0xEDEDE8), Made::LampSign};
    const Line2 s{{0.2f, 0.4f}, {-0.2f, 0.4f}, {-0.2f, 0}, {0.2f, 0}, {0.2f, -0.4f}, {-0.2f, -0.4f}};
    const Line2 o{{-0.2f, -0.4f}, {0.2f, -0.4f}, {0.2f, 0.4f}, {-0.2f, 0.4f}, {-0.2f, -0.4f}};
    prop.Block(Cement, {0, -0.6f, 0}, {1, 0.62f, 1});
    prop.Block(HouseOrange, {0, 0, 0}, {0.36f, 1.6f, 0.3f}, 0.04f);
    prop.Plate(Ink, {0, 1.2f, 0.155f}, {0.22f, 0.34f});
    prop.Block(blue, {0, 1.62f, 0}, {0.06f, 0.36f, 0.62f});
    for (float hand : {-1.f, 1.f})
        for (float letter : {-1.f, 0.f, 1.f})
            Strokes(prop, white, {letter == 0 ? o : s}, {hand * 0.035f, 1.8f, letter * 0.18f}, 0.24f, {hand, 0, 0});
}

void Milestone(Prop& prop) {
    prop.Block(Whitewash, {0, -0.6f, 0}, {0.44f, 1.1f, 0.24f});
    prop.mesh.Lathe(SignalRed, {{0.115f, 0}, {0.115f, 0.215f}, {-0.115f, 0.215f}, {-0.115f, 0}}, 10,
                    At({0, 0.5f, 0}, 90));
    // The road's number, for each stone would need a distance of its own.
    Strokes(prop, Whitewash, {{{-0.24f, 0.4f}, {0.24f, 0.4f}, {-0.08f, -0.4f}}}, {0, 0.585f, 0.122f}, 0.14f, {0, 0, 1});
}

// It hangs by its top.
void TunnelFan(Prop& prop) {
    prop.mesh.Tube(Galvanised, {{0, -0.1f, -1.5f}, {0, -0.1f, 1.5f}}, 0.55f, prop.Sides(10));
    for (float z : {-1.f, 1.f}) prop.Disc(Ink, {0, -0.1f, 1.51f * z}, 0.46f, {0, 0, z});
}

// Everybody knows the way out by the man who runs there.
void EscapeDoor(Prop& prop) {
    const Look green{Hex(0x16A85A), Made::Spark}, white{Hex(0xE4F4EA), Made::Screen};
    const std::vector<Line2> man{{{0.16f, 0.42f}, {0.2f, 0.42f}},
                                 {{0.08f, 0.24f}, {-0.04f, -0.06f}, {0.2f, -0.16f}, {0.14f, -0.42f}},
                                 {{-0.04f, -0.06f}, {-0.14f, -0.28f}, {-0.4f, -0.28f}},
                                 {{0.08f, 0.22f}, {-0.2f, 0.2f}, {-0.3f, 0.02f}},
                                 {{0.08f, 0.22f}, {0.26f, 0.06f}, {0.42f, 0.14f}}};
    prop.Plate({Hex(0x0A5430), Made::Screen}, {0, 1.3f, 0}, {2.6f, 2.2f});
    prop.Plate(Steel, {0, 1.15f, 0.02f}, {1, 1.9f});
    if (prop.IsNear()) {
        prop.Plate(Whitewash, {0, 1.13f, 0.03f}, {0.86f, 1.8f});
        prop.Plate(Ink, {0, 1.05f, 0.04f}, {0.7f, 0.07f});
    }
    Strokes(prop, white, man, {0.9f, 1.4f, 0.02f}, 0.75f, {0, 0, 1});
    prop.Block(green, {0, 2.5f, 0.3f}, {0.08f, 0.3f, 0.6f});
    for (float hand : {-1.f, 1.f}) Strokes(prop, white, man, {hand * 0.045f, 2.65f, 0.3f}, 0.27f, {hand, 0, 0});
}

// The lamps that shine are objects of their own.
void SignalMast(Prop& prop) {
    prop.mesh.Tube(Steel, Bend({{0, -0.3f, 0}, {0, 5.9f, 0}, {3.8f, 6.1f, 0}}, 0.6f, prop.IsNear() ? 4 : 1), 0.09f,
                   prop.Sides(8));
    prop.Obstacle({0, 0, 0}, {0.25f, 5, 0.25f});
    for (Vec3 head : {Vec3(0, 2.9f, 0.2f), Vec3(3.5f, 5.7f, 0.2f)}) {
        prop.Block(Ink, head - Up * 0.55f, {0.42f, 1.1f, 0.26f}, 0.03f);
        for (float y : {-0.33f, 0.f, 0.33f})
            prop.Disc({Hex(0x2A2622), Made::Plastic}, head + Vec3(0, y, 0.135f), 0.12f);
    }
}

}  // namespace

PropRecipes RoadsideProps() {
    return {{"post", 0, MarkerPost},
            {"pole", 2, Pole},
            {"rail post", 0, [](Prop& prop) { RailPost(prop); }},
            {"rail post, reflecting", 0,
             [](Prop& prop) {
                 RailPost(prop);
                 AddReflector(prop, {0, 0.87f, 0}, Barrier::Steel, {1, 0, 0});
             }},
            {"railing post", 0, RailingPost},
            {"railing post, reflecting", 0,
             [](Prop& prop) {
                 RailingPost(prop);
                 AddReflector(prop, {0, 0.62f, -0.1f}, Barrier::Steel, {1, 0, 0});
             }},
            {"divider post", 0, DividerPost},
            {"hedge posts", 0, HedgePosts},
            {"divider reflector", 0, [](Prop& prop) { AddReflector(prop, {0, 0.95f, 0}, Barrier::Median, {0, 0, 1}); }},
            {"wall post", 0,
             [](Prop& prop) { prop.Taper(Steel, {0, -1, 0}, {0.16f, 0.3f}, {0.16f, 0.3f}, NoiseWallHeight + 1.1f); }},
            {"telephone", 0, Telephone},
            {"milestone", 0, Milestone},
            {"tunnel lamp", 0, [](Prop& prop) { prop.Light(Vec3(0), 12); }},
            {"tunnel fan", 1, TunnelFan},
            {"escape door", 1, EscapeDoor},
            {"signal mast", 1, SignalMast}};
}

}  // namespace content::world
