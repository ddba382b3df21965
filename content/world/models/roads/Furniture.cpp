// What stands beside roads: posts, poles, signs and masts.
#include "content/world/models/Prop.h"

namespace content::world {
namespace {

const Look Reflecting{Hex(0xEDEDE8), Made::LampSign}, Ink{Hex(0x14161A), Made::Matt};

void MarkerPost(Prop& prop) {
    prop.Block(Whitewash, {0, -0.5f, 0}, {0.11f, 1.4f, 0.1f});
    prop.Block(Ink, {0, 0.55f, 0}, {0.125f, 0.22f, 0.11f});
    for (float z : {-1.f, 1.f})
        prop.Plate({Hex(0xFFD9A0), Made::LampSign}, {0, 0.66f, z * 0.06f}, {0.05f, 0.14f}, {0, 0, z});
    prop.Reflector({0, 0.66f, 0}, Barrier::Steel);
}

void Pole(Prop& prop) {
    prop.Column(Wood, {0, 0, 0}, {{0.16f, -1}, {0.1f, 9.2f}}, 6);
    prop.Block(Wood, {0, 8.55f, 0}, {2.2f, 0.12f, 0.12f});
    for (float x : {-0.95f, 0.95f})
        prop.Taper({Hex(0x6E7F86), Made::Plastic}, {x, 8.66f, 0}, Vec2(0.12f), Vec2(0.04f), 0.2f);
    prop.Obstacle({0, 0, 0}, {0.3f, 5, 0.3f});
}

void SignPost(Prop& prop, float height = 2.9f) {
    prop.Beam(Galvanised, {0, -0.8f, -0.07f}, {0, height, -0.07f}, 0.07f);
}

void SpeedLimit(Prop& prop, std::string_view number) {
    SignPost(prop);
    prop.Disc(Galvanised, {0, 2.6f, -0.01f}, 0.48f, {0, 0, -1});
    prop.Disc(SignalRed, {0, 2.6f, 0}, 0.48f);
    prop.Disc(Reflecting, {0, 2.6f, 0.015f}, 0.37f);
    prop.Words(Ink, number, {0, 2.6f, 0.015f}, FittingHeight(number, 0.58f, 0.32f));
}

void GiveWay(Prop& prop) {
    SignPost(prop);
    const auto triangle = [&](const Look& look, float size, float z) {
        prop.Face(look, {{-size, 2.7f + size * 0.58f, z}, {size, 2.7f + size * 0.58f, z}, {0, 2.7f - size * 1.15f, z}},
                  {0, 0, z});
    };
    triangle(Galvanised, 0.55f, -0.01f);
    triangle(SignalRed, 0.55f, 0.01f);
    triangle(Reflecting, 0.35f, 0.025f);
}

void Chevron(Prop& prop) {
    SignPost(prop, 1.5f);
    prop.Block(SignalRed, {0, 0.9f, 0}, {0.7f, 0.7f, 0.03f});
    for (float y : {0.95f, 1.55f})  // it stands on the driver's right, where the road bends to his left
        prop.Face(Reflecting, {{-0.25f, y, 0.03f}, {-0.03f, y, 0.03f}, {0.27f, 1.25f, 0.03f}, {0.05f, 1.25f, 0.03f}},
                  {0, 0, 1});
    prop.Reflector({0, 0.7f, 0}, Barrier::Warning);
}

void ServicesAhead(Prop& prop) {
    SignPost(prop);
    prop.Block({Hex(0x0F5A9C), Made::Matt}, {0, 2, 0}, {1.7f, 1.7f, 0.04f});
    float y = 3.3f;
    for (std::string_view line : {"FUEL", "FOOD", "REST"}) {
        prop.Words(Reflecting, line, {0, y, 0.03f}, 0.3f);
        y -= 0.46f;
    }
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
            {"limit 50", 0, [](Prop& prop) { SpeedLimit(prop, "50"); }},
            {"limit 120", 0, [](Prop& prop) { SpeedLimit(prop, "120"); }},
            {"give way", 0, GiveWay},
            {"chevron", 0, Chevron},
            {"services ahead", 0, ServicesAhead},
            {"signal mast", 1, SignalMast}};
}

}  // namespace content::world
