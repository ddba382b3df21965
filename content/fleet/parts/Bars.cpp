// Bull bars and horns: things of polished tube.
#include <array>

#include "content/fleet/Palette.h"
#include "content/fleet/parts/Parts.h"
#include "content/kit/Trimmings.h"

namespace content {
using namespace palette;
namespace {

// Bars are drawn as their right half.

// A place before the bumper, which falls back towards its ends.
vec3 Before(float x, float y) { return {x, y, 0.15f - 0.1f * x * x}; }

void AddBar(Mesh& mesh, const Look& look, const Line2& corners, float radius, float bend = 0.16f) {
    Line3 path;
    for (vec2 corner : corners) path.push_back(Before(corner.x, corner.y));
    mesh.Tube(look, Bend(path, bend, 3), radius, 8);
}

void AddBracket(Mesh& mesh, float x) { mesh.Box(Black, {x, -0.04f, 0.02f}, {0.05f, 0.1f, 0.26f}); }

void AddSpotLamp(Mesh& mesh, vec3 at, float radius) {
    const mat4 place = At(at) * Scaled(vec3(radius)) * Forward;
    mesh.Lathe(Chrome, {{0.45f, 0.86f}, {0.4f, 1}, {0, 0.96f}, {-0.6f, 0.45f}, {-0.6f, 0}}, 14, place);
    mesh.Lathe(WhiteLamp, {{0.58f, 0}, {0.42f, 0.88f}}, 14, place);
}

void NudgeBar(Mesh& mesh) {
    AddBar(mesh, Chrome, {{0, -0.12f}, {0.6f, -0.12f}, {1.05f, -0.12f}}, 0.04f);
    AddBar(mesh, Chrome, {{0, 0.24f}, {0.45f, 0.24f}, {0.52f, -0.12f}}, 0.034f);
    mesh.Ball(Chrome, Before(1.05f, -0.12f), vec3(0.04f), 10);
}

void Hoop(Mesh& mesh) {
    AddBar(mesh, Chrome, {{0, 0.72f}, {0.52f, 0.72f}, {0.64f, -0.12f}, {0, -0.12f}}, 0.042f, 0.22f);
    AddBar(mesh, Chrome, {{0, 0.26f}, {0.58f, 0.26f}}, 0.028f);
}

void Ranger(Mesh& mesh) {
    AddBar(mesh, Black, {{0, 0.92f}, {0.52f, 0.92f}, {0.58f, -0.12f}, {0, -0.12f}}, 0.042f);
    AddBar(mesh, Black, {{0.54f, 0.64f}, {1.1f, 0.6f}, {1.1f, 0.18f}, {0.57f, 0.18f}}, 0.03f, 0.1f);
    for (float y : {0.2f, 0.56f}) AddBar(mesh, Black, {{0, y}, {0.55f, y}}, 0.026f);
    mesh.Box(Alu, {0.24f, -0.2f, 0.07f}, {0.48f, 0.02f, 0.26f}, 0.006f, mat3(Turned(-30, {1, 0, 0})));
}

void Outback(Mesh& mesh) {
    AddBar(mesh, Alu, {{0, 1.05f}, {0.8f, 1.05f}, {1.14f, 0.66f}, {1.14f, -0.12f}, {0, -0.12f}}, 0.046f);
    for (float y : {0.2f, 0.64f}) AddBar(mesh, Alu, {{0, y}, {0.6f, y}, {1.14f, y}}, 0.034f);
    for (float x : {0.3f, 0.62f}) mesh.Box(Alu, Before(x, 0.46f), {0.025f, 1.2f, 0.13f}, 0.01f);
}

void LampGuard(Mesh& mesh) {
    AddBar(mesh, Chrome, {{0, 0.68f}, {1.12f, 0.68f}, {1.12f, -0.12f}, {0, -0.12f}}, 0.04f);
    AddBar(mesh, Chrome, {{0, 0.2f}, {0.6f, 0.2f}, {1.12f, 0.2f}}, 0.03f);
    for (float x : Steps(0.66f, 1.0f, 3)) AddBar(mesh, Chrome, {{x, 0.2f}, {x, 0.67f}}, 0.009f);
    for (float x : {0.16f, 0.45f}) AddSpotLamp(mesh, Before(x, 0.35f) + vec3(0, 0, 0.02f), 0.115f);
}

void Fortress(Mesh& mesh) {
    AddBar(mesh, Chrome, {{0, 1.14f}, {0.7f, 1.14f}, {0.82f, 0.7f}, {1.17f, 0.66f}, {1.17f, 0.1f}}, 0.052f, 0.14f);
    for (float x : Steps(0.09f, 0.63f, 3)) AddBar(mesh, Chrome, {{x, 0.1f}, {x, 1.12f}}, 0.022f);
    AddBar(mesh, Chrome, {{0, 0.68f}, {0.84f, 0.68f}}, 0.036f);
    for (float y : {0.16f, -0.14f}) AddBar(mesh, Chrome, {{0, y}, {0.6f, y}, {1.18f, y}}, 0.058f);
    mesh.Box(Chrome, Before(1.16f, 0), {0.13f, 0.44f, 0.15f}, 0.04f);
    AddSpotLamp(mesh, Before(0.36f, 0.86f) + vec3(0, 0, 0.06f), 0.125f);
    for (float x : Steps(0.15f, 0.95f, 3))
        mesh.Ball(AmberLamp, Before(x, -0.14f) + vec3(0, 0, 0.05f), {0.04f, 0.022f, 0.02f}, 8);
}

void AddTrumpet(Mesh& mesh, const Look& look, vec3 at, float length, float bell) {
    Line2 profile{{length * 0.7f, 0}, {length - 0.01f, bell * 0.9f}};
    for (float t : Steps(1, 0, 9))
        profile.push_back({length * t, 0.014f + (bell - 0.014f) * (0.8f * std::pow(t, 6.f) + 0.2f * t)});
    mesh.Lathe(Gunmetal, {profile[0], profile[1]}, 20, At(at) * Forward);
    profile.erase(profile.begin());
    mesh.Lathe(look, Joined(profile, {{0, 0.045f}, {-0.04f, 0.045f}, {-0.055f, 0}}), 20, At(at) * Forward);
    mesh.Tube(look, {at, vec3(at.x, -0.1f, at.z)}, 0.012f, 8);
}

}  // namespace

Mesh BuildBullBar(int number) {
    constexpr std::array Bars{NudgeBar, Hoop, Ranger, Outback, LampGuard, Fortress};
    Mesh mesh;
    Bars.at(size_t(number))(mesh);
    AddBracket(mesh, 0.45f);
    mesh.Mirror();
    mesh.BakeLight(0.4f, false);
    TipMetalToTheSky(mesh);
    return mesh;
}

Mesh BuildHorn(int number) {
    struct Horn {
        Look look;
        int trumpets;
        float length, bell;
    };
    const Look brass{Hex(0xE0B04A), Made::Chrome};
    const std::array<Horn, 8> horns{{{Grey, 1, 0.16f, 0.075f},
                                     {Plastic(0xC8201A), 2, 0.18f, 0.065f},
                                     {Chrome, 1, 0.5f, 0.085f},
                                     {Chrome, 2, 0.6f, 0.085f},
                                     {Chrome, 3, 0.5f, 0.07f},
                                     {brass, 5, 0.46f, 0.052f},
                                     {Metal(0x3A3E44), 4, 0.4f, 0.08f},
                                     {brass, 1, 0.55f, 0.2f}}};
    const Horn& horn = horns.at(size_t(number));
    const float step = horn.bell * 2.05f;
    Mesh mesh;
    for (int i = 0; i < horn.trumpets; i++)
        AddTrumpet(mesh, horn.look, {float(i) * step, 0, 0},
                   horn.length * (0.7f + 0.3f * float(i + 1) / float(horn.trumpets)), horn.bell);
    const float width = step * float(horn.trumpets - 1);
    mesh.Box(Black, {width / 2, -0.1f, 0}, {width + 0.12f, 0.025f, 0.12f});
    mesh.BakeLight(0.6f, false);
    return mesh;
}

}  // namespace content
