// The plant of the trades: what stands above a yard's fence and tells from afar what is made there.
#include "content/world/models/lots/Fittings.h"

namespace content::world {
namespace {

const Look TankWhite{Hex(0xD2D3CE), Made::Plastic}, Zinced{Hex(0xB4BABE), Made::Plastic};

Line3 Ring(Vec3 middle, float radius, int sides) {
    Line3 ring;
    for (float yaw : Steps(0, 360, sides)) ring.push_back(middle + AtHeight(Heading(yaw) * radius, 0));
    return ring;
}

void Hoop(Prop& prop, const Look& look, Vec3 foot, float radius, float height, int sides) {
    prop.Column(look, foot, {{radius + 0.04f, 0}, {radius + 0.04f, height}}, sides);
}

// Something round stops vehicles as two crossed boxes.
void RoundObstacle(Prop& prop, Vec3 foot, float radius, float height) {
    prop.Obstacle(foot, {radius * 1.9f, height, radius * 1.1f});
    prop.Obstacle(foot, {radius * 1.1f, height, radius * 1.9f});
}

void StorageTank(Prop& prop) {
    constexpr float Radius = 8, Height = 12;
    constexpr int Sides = 32;
    prop.Column(TankWhite, {0, 0, 0}, {{Radius, 0}, {Radius, Height}, {0, Height + 1.3f}}, Sides);
    Hoop(prop, Accented, Up * 8.6f, Radius, 1.6f, Sides);
    RoundObstacle(prop, {0, 0, 0}, Radius, Height);
    if (prop.IsFar()) return;
    Hoop(prop, Footing, {0, 0, 0}, Radius + 0.1f, 0.7f, Sides);
    Railing(prop, Warning, Ring(Up * Height, Radius - 0.2f, 14));
    Line3 stair;
    for (float share : Steps(0, 1, 8))
        stair.push_back(AtHeight(Heading(share * 120 - 60) * (Radius + 0.5f), share * Height));
    prop.mesh.Tube(Steel, stair, 0.3f, 4);
    Railing(prop, Warning, stair);
}

void GasSphere(Prop& prop) {
    prop.mesh.Ball(TankWhite, Up * 8.f, Vec3(6), prop.Sides(24));
    for (Vec3 foot : Ring({0, 0, 0}, 5.9f, 7)) prop.Beam(Zinced, foot, foot + Up * 8.f, 0.5f);
    Railing(prop, Warning, Ring(Up * 13.7f, 1.8f, 5));
    RoundObstacle(prop, {0, 0, 0}, 6, 8);
}

// Three columns, a frame and their pipes on 20 m by 10.
void Still(Prop& prop) {
    struct Tower {
        float x, radius, height;
    };
    for (const auto& [x, radius, height] : {Tower{-7, 1.7f, 32}, Tower{-2, 1.2f, 23}, Tower{7, 2.2f, 16}}) {
        prop.Column(Galvanised, {x, 0, 0},
                    {{radius, 0}, {radius, height}, {radius * 0.6f, height + 0.8f}, {0, height + 1}}, 16);
        prop.Beam(Warning, {x, 2, radius + 0.3f}, {x, height - 1, radius + 0.3f}, 0.4f);
        for (float y = height - 2; y > 6 && !prop.IsFar(); y -= 8) {
            prop.Column(Steel, {x, y, 0}, {{0, 0}, {radius + 1, 0}, {radius + 1, 0.15f}, {0, 0.15f}}, 8);
            Railing(prop, Warning, Ring({x, y, 0}, radius + 0.9f, 6));
        }
    }
    Truss(prop, Steel, {2.2f, 0, 0}, {2.2f, 19, 0}, 3.2f);
    prop.Beam(TankWhite, {-7, 28, 0}, {7, 15, 0}, 0.5f);
    Drum(prop, TankWhite, {-4.5f, 1.6f, 1}, 1.1f, 7);
    prop.Wall(Footing, {0, 0, 0}, {20, 0.6f, 10});
    prop.Light({2.2f, 12, 2.2f}, 26);
}

// 24 m of it, along z.
void PipeRack(Prop& prop) {
    for (float z : Steps(-9, 9, 3)) {
        for (float hand : Hands) prop.Wall(Steel, {hand * 1.3f, 0, z}, {0.25f, 4.6f, 0.25f});
        prop.Block(Steel, {0, 3.6f, z}, {2.6f, 0.2f, 0.25f});
    }
    float x = -1.35f;
    for (const Look& look : {Galvanised, Warning, TankWhite, SignalRed}) {
        x += 0.54f;
        prop.Beam(look, {x, 4.05f, -12}, {x, 4.05f, 12}, 0.4f);
        for (float hand : Hands) prop.Beam(look, {x, 0, hand * 11.8f}, {x, 4.2f, hand * 11.8f}, 0.4f);
    }
}

void Chimney(Prop& prop) {
    constexpr float Band = 3.5f, Shaft = 24;
    const auto radius = [](float y) { return 1.9f - y * 0.022f; };
    prop.Column(Footing, {0, 0, 0}, {{radius(0), 0}, {radius(Shaft), Shaft}}, 16);
    for (int band = 0; band < 4; band++) {
        const float y = Shaft + Band * float(band);
        prop.Column(band % 2 ? SignalRed : Whitewash, Up * y, {{radius(y), 0}, {radius(y + Band), Band}, {0, Band}},
                    16);
    }
    prop.Obstacle({0, 0, 0}, {3.4f, 8, 3.4f});
}

// Three bins along x, and the elevator that fills them: 36 m by 10.
void GrainSilos(Prop& prop) {
    constexpr float Radius = 4.8f, Height = 15;
    for (float x : {-12.5f, -2.5f, 7.5f}) {
        prop.Column(Zinced, {x, 0, 0}, {{Radius, 0}, {Radius, Height}, {0.5f, Height + 2.8f}}, 24);
        RoundObstacle(prop, {x, 0, 0}, Radius, Height);
        if (!prop.IsFar()) Hoop(prop, Footing, {x, 0, 0}, Radius + 0.1f, 1, 24);
        for (float y = 4; y < Height && prop.IsNear(); y += 3.5f)
            Hoop(prop, Toned(Zinced, 0.6f), {x, y, 0}, Radius, 0.1f, 24);
        Ladder(prop, {x, 0, Radius}, Height);
    }
    Shed(prop, Plaster, {15.5f, 0, 0}, {5, 24, 6});
    prop.GableRoof(RoofSheet, Plaster, {15.5f, 24, 0}, {5, 1.6f, 6}, 0.4f, true);
    prop.Block(Accented, {15.5f, 20, 0}, {5.1f, 2, 6.1f});
    Truss(prop, Steel, {-13, Height + 3.5f, 0}, {13, Height + 3.5f, 0}, 1.4f);
    RollerDoor(prop, {15.5f, 0, 3}, {3.2f, 4});
}

// A bin on legs, under which a lorry would be filled.
void Hopper(Prop& prop, const Look& look, Vec3 foot, float radius, float height) {
    prop.Column(look, foot, {{0.3f, 3.4f}, {radius, 6}, {radius, height}, {0, height + 0.6f}}, 16);
    for (float yaw : {45.f, 135.f, 225.f, 315.f}) {
        const Vec3 leg = foot + AtHeight(Heading(yaw) * radius, 0);
        prop.Beam(Steel, leg, leg + Up * 6.4f, 0.26f);
        if (prop.IsNear()) prop.Beam(Steel, leg, foot + AtHeight(Heading(yaw + 90) * radius, 5.6f), 0.1f);
    }
    Railing(prop, Warning, Ring(foot + Up * height, radius - 0.1f, 6));
    prop.Obstacle(foot, {radius * 1.5f, 6, radius * 1.5f});
}

void Belt(Prop& prop, Vec3 from, Vec3 to) {
    Truss(prop, Warning, from, to, 1.1f);
    const Vec3 side = normalize(cross(to - from, Up)) * 0.5f, lift = Up * 0.62f;
    for (float hand : Hands)
        prop.Face(Tyre, {from - side + lift, from + side + lift, to + side + lift, to - side + lift}, Up * hand);
    const Vec3 rest = mix(from, to, 0.6f);
    for (float hand : Hands) prop.Beam(Steel, Vec3(rest.x, 0, rest.z) + side * hand * 3.f, rest, 0.25f);
    prop.Obstacle({rest.x, 0, rest.z}, {1.5f, 3, 1.5f});
}

// 30 m by 7.
void MixingPlant(Prop& prop) {
    for (float x : {-12.5f, -8.2f}) {
        Hopper(prop, TankWhite, {x, 0, 0}, 1.9f, 18);
        Hoop(prop, Accented, {x, 14, 0}, 1.9f, 2, 16);
    }
    Shed(prop, Plaster, {-2, 0, 0}, {6, 13, 6});
    prop.Block(Accented, {-2, 13, 0}, {6.3f, 0.5f, 6.3f});
    for (float hand : Hands) Glazing(prop, {-2, 10, hand * 3}, {4, 1.2f}, {0, 0, hand});
    RollerDoor(prop, {-2, 0, 3}, {3.6f, 4.2f});
    Belt(prop, {14, 1, 0}, {1, 11, 0});
    prop.Taper(Steel, {14, 3, 0}, {3, 3}, {1, 1}, -3);
    prop.Obstacle({14, 0, 0}, {2.4f, 3, 2.4f});
}

// Sand, coal, ore or chips, in the placed thing's colour.
void Mound(Prop& prop, Vec3 foot, float radius) {
    const size_t first = prop.mesh.Mark();
    const float height = radius * 0.68f;
    prop.Column(Plaster, foot,
                {{radius, -0.2f},
                 {radius * 0.72f, height * 0.27f},
                 {radius * 0.4f, height * 0.68f},
                 {radius * 0.14f, height * 0.96f},
                 {0, height}},
                18);
    for (MeshPoint& point : std::span(prop.mesh.vertices).subspan(first)) {
        const Vec2 out = OnMap(point.position - foot);
        point.position += AtHeight(out * 0.13f * Noise(out * 0.7f), 0);
        point.normal = normalize(point.normal + Vec3(Noise(out * 1.3f), 0, Noise(out * 1.3f + 9.f)) * 0.3f);
        point.color *= 0.9f + 0.25f * Noise(out * 0.9f + 4.f);
    }
    RoundObstacle(prop, foot, radius * 0.85f, 2);
}

// A heap, and the belt that feeds it from +x: 26 m by 12.
void Stockpile(Prop& prop) {
    Mound(prop, {-7, 0, 0}, 6);
    Belt(prop, {11, 1.2f, 0}, {-6.4f, 7.5f, 0});
    prop.Taper(Steel, {11, 3.6f, 0}, {3.6f, 3.6f}, {1.2f, 1.2f}, -2.4f);
    prop.Wall(Footing, {11, 0, 0}, {3, 1.2f, 3});
}

// A frame on four legs; the bridge runs along z.
void GantryCrane(Prop& prop) {
    constexpr float Height = 14, HalfSpan = 19, HalfBase = 7.5f;
    for (float end : Hands) {
        prop.Wall(Warning, {0, 0.5f, end * HalfSpan}, {2 * HalfBase + 3, 1, 1});
        prop.Block(Warning, {0, Height - 1, end * HalfSpan}, {2 * HalfBase, 1, 0.9f});
        for (float hand : Hands) {
            prop.Block(Warning, {hand * HalfBase, 1.5f, end * HalfSpan}, {0.9f, Height - 1.5f, 0.9f});
            prop.Block(Soot, {hand * HalfBase, 0, end * HalfSpan}, {2.6f, 0.6f, 0.7f});
            prop.Beam(Warning, {hand * HalfBase, 8, end * HalfSpan}, {hand * 2, Height - 0.6f, end * HalfSpan}, 0.4f);
            prop.Beam(Steel, {hand * 2, Height, 5 + end}, {hand * 3, 9.8f, 5 + end}, 0.08f);
        }
        prop.Block(Warning, {end * 2.2f, Height, 0}, {0.9f, 1.5f, 2 * HalfSpan + 3});
        Railing(prop, Steel, {{end * 2.6f, Height + 1.5f, -HalfSpan}, {end * 2.6f, Height + 1.5f, HalfSpan}});
        prop.Words(Steel, "40 T", {end * 2.66f, Height + 0.75f, -6}, 0.9f, {end, 0, 0});
    }
    prop.Block(Steel, {0, Height + 1.5f, 5}, {5.4f, 1.3f, 3.4f});
    prop.Block(Whitewash, {0, Height - 2.6f, 8.6f}, {2.4f, 2.6f, 2.2f});
    prop.Block(DarkGlass, {0, Height - 2.1f, 8.5f}, {2.45f, 1.3f, 2.2f});
    prop.Block(SignalRed, {0, 9.4f, 5}, {12, 0.4f, 2.2f});
    prop.Light({0, Height - 0.3f, -4}, 30, {1, 0.9f, 0.72f});
}

// Its jib reaches along x.
void Derrick(Prop& prop) {
    prop.Wall(Footing, {0, 0, 0}, {4, 0.8f, 4});
    Truss(prop, SignalRed, {0, 0.8f, 0}, {0, 17, 0}, 1.1f);
    Truss(prop, SignalRed, {0.8f, 2, 0}, {15, 15, 0}, 0.9f);
    prop.Beam(Steel, {0, 17, 0}, {15, 15, 0}, 0.08f);
    prop.Beam(Steel, {15, 15, 0}, {15, 8, 0}, 0.08f);
    prop.Block(OffWhite, {15, 6.2f, 0}, {2.6f, 1.8f, 1.7f}, 0.05f);
    prop.Block(Warning, {-1.3f, 0.8f, 0}, {1.3f, 2, 1.8f});
}

void RadioMast(Prop& prop) {
    prop.Wall(Footing, {0, 0, 0}, {2.4f, 0.5f, 2.4f});
    for (int part = 0; part < 4; part++)
        Truss(prop, part % 2 ? SignalRed : Whitewash, Up * 5.5f * float(part), Up * 5.5f * float(part + 1), 1.1f);
    for (float hand : Hands)
        prop.mesh.Ball(Whitewash, {hand * 0.5f, 17 + hand * 2, 0.8f}, {0.8f, 0.8f, 0.3f}, prop.Sides(10));
    prop.Block({Hex(0xFF2814), Made::Screen}, Up * 22.f, Vec3(0.35f));
}

void Observatory(Prop& prop) {
    prop.Column(Plaster, {0, 0, 0}, {{4, 0}, {4, 4}}, 24);
    Hoop(prop, Accented, Up * 3.5f, 4.05f, 0.5f, 24);
    prop.Dome(TankWhite, Up * 4.f, 4.15f, 4);
    SideDoor(prop, Accented, {0, 0, 3.95f});
    RoundObstacle(prop, {0, 0, 0}, 4, 6);
    WallLamp(prop, {0, 2.8f, 4});
}

}  // namespace

PropRecipes TradeProps() {
    return {{"storage tank", 4, StorageTank},
            {"gas sphere", 4, GasSphere},
            {"still", 4, Still},
            {"pipe rack", 2, PipeRack},
            {"works chimney", 5, Chimney},
            {"grain silos", 4, GrainSilos},
            {"hopper", 3, [](Prop& prop) { Hopper(prop, Plaster, {0, 0, 0}, 2.6f, 13); }},
            {"mixing plant", 4, MixingPlant},
            {"mound", 2, [](Prop& prop) { Mound(prop, {0, 0, 0}, 5); }},
            {"stockpile", 3, Stockpile},
            {"gantry crane", 3, GantryCrane},
            {"derrick", 3, Derrick},
            {"radio mast", 3, RadioMast},
            {"observatory", 3, Observatory}};
}

}  // namespace content::world
