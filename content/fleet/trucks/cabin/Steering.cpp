// The steering wheels. They are drawn in x and y, with the driver on their -z side.
#include "content/fleet/Badges.h"
#include "content/fleet/Palette.h"
#include "content/fleet/trucks/cabin/Cabin.h"
#include "content/kit/ModelAssets.h"

namespace content {
using namespace palette;
namespace {

constexpr float RimRadius = 0.222f;
const Look Hide = Leather(0x323235);

void AddSpoke(Mesh& wheel, const Look& look, float degrees, float width, float thickness) {
    const mat3 turn(Turned(degrees, {0, 0, 1}));
    wheel.Box(look, turn * vec3(0.13f, 0, 0.006f), {0.18f, width, thickness}, thickness * 0.4f, turn);
}

void AddKeys(Mesh& wheel, const Surface& face, const Upholstery& trim) {
    for (float side : {-1.f, 1.f}) {
        const Line2 plate = Rect({side * 0.14f, 0}, {0.076f, 0.046f}, 0.012f, 2);
        wheel.Panel(Black, face, plate, 0.02f, 0);
        AddBead(wheel, Satin, Lift(face, 0.019f), Closed(plate), 0.005f, 0.003f);
        for (int key = 0; key < 4; key++) {
            const vec2 middle(side * (0.123f + float(key % 2) * 0.034f), float(key / 2) * 0.02f - 0.01f);
            AddStroke(wheel, key == 3 ? Shining(trim.glow) : Satin, face, middle - vec2(0.007f, 0),
                      middle + vec2(0.007f, 0), 0.004f, 0.021f);
        }
    }
}

// Where the thumbs lie.
void AddGrips(Mesh& wheel) {
    for (float degrees : {24.f, 156.f}) {
        Mesh grip;
        grip.Ball(Hide, {RimRadius - 0.006f, 0, 0}, {0.022f, 0.05f, 0.021f}, 10);
        wheel.Add(grip, Turned(degrees, {0, 0, 1}));
    }
}

// Colours the rim where `wanted` holds for the direction from the hub.
void Inlay(Mesh& rim, const Look& look, const std::function<bool(vec2)>& wanted) {
    Mesh part = Take(rim, [&](const MeshPoint&, vec3 at) { return wanted(glm::normalize(vec2(at))); });
    for (MeshPoint& point : part.vertices) point = {point.position, point.normal, point.uv, look.color, 1, look.made};
    rim.Add(part);
}

Mesh BuildSteeringWheel(const TruckLayout& truck, int sides) {
    const Upholstery trim = UpholsteryOf(truck.shape.style);
    const Cabin cabin = truck.shape.style.cabin;
    const bool bare = cabin == Cabin::Classic || cabin == Cabin::Racing;  // metal spokes and a small boss
    const bool fine = sides > 20;
    const Surface face = Facing({0, 0, 0.012f}, {0, 0, -1});
    Mesh wheel;
    wheel.Lathe(
        cabin == Cabin::Classic ? trim.inlay
        : cabin == Cabin::Work  ? Moulded
                                : Hide,
        Arc({0, RimRadius}, cabin == Cabin::Classic || cabin == Cabin::Work ? 0.015f : 0.019f, 0, 360, fine ? 10 : 5),
        sides, Forward);
    if (cabin == Cabin::Lounge) Inlay(wheel, trim.inlay, [](vec2 way) { return std::abs(way.y) > 0.64f; });
    if (cabin == Cabin::Racing) Inlay(wheel, trim.stitch, [](vec2 way) { return way.y > 0.9937f; });
    if (fine && cabin != Cabin::Work && cabin != Cabin::Classic) AddGrips(wheel);
    if (bare) {
        for (float angle : {-8.f, 188.f, 270.f})
            AddSpoke(wheel, cabin == Cabin::Classic ? Satin : trim.inlay, angle, 0.04f, 0.008f);
        wheel.Panel(Hide, face, Circle({0, 0}, 0.058f, 16), 0.03f, 0.012f);
    } else {
        const float droop = cabin == Cabin::Work ? 16 : 0;
        for (float angle : {-droop, 180 + droop}) AddSpoke(wheel, Hide, angle, 0.06f, 0.024f);
        if (cabin == Cabin::Modern)
            for (float angle : {240.f, 300.f}) AddSpoke(wheel, Satin, angle, 0.026f, 0.016f);
        if (cabin == Cabin::Lounge)
            for (float angle : {261.f, 279.f}) AddSpoke(wheel, Satin, angle, 0.014f, 0.016f);
        if (cabin != Cabin::Work && fine) AddKeys(wheel, face, trim);
        const Line2 pad = cabin == Cabin::Lounge
                              ? Circle({0, -0.012f}, 0.078f, 24)
                              : Round({{-0.07f, -0.085f}, {0.07f, -0.085f}, {0.1f, 0.045f}, {-0.1f, 0.045f}}, 0.04f, 3);
        wheel.Panel(trim.upper, face, pad, 0.03f, 0.016f);
        if (cabin != Cabin::Work && fine) AddBead(wheel, Satin, Lift(face, 0.016f), Closed(pad), 0.012f, 0.008f);
    }
    if (fine) AddBadge(wheel, truck.shape.maker, Lift(face, 0.03f), {0, bare ? 0 : -0.014f}, 0.044f);
    wheel.Lathe(Black, {{0.06f, 0.04f}, {0.01f, 0.06f}, {0.01f, 0}}, 8, Forward);
    return wheel;
}

}  // namespace

void AddSteering(Model& cab, const TruckLayout& truck) {
    const vec3 hub = truck.InCab(SteeringHub);
    const mat4 pivot = OnAxis(hub, SteeringAxis);
    auto wheel = [&](int sides) {
        Mesh mesh = BuildSteeringWheel(truck, sides);
        for (MeshPoint& point : mesh.vertices) point.light = 0.9f;
        mesh.Move(0, Looking(hub, -SteeringAxis));
        return mesh;
    };
    Model& column = cab.Add("steeringColumn", pivot);
    Model& fine = column.Add("steeringWheel", pivot).AddMesh("highIntSteeringWheel", wheel(56), pivot);
    MakeSmall(fine).details = {{CloseBy / 2, 400}, GoneFrom(16)};
    // The driver's hands lie on its y, so that points to the right.
    const mat4 sideways = OnAxis(hub, SteeringAxis, {1, 0, 0});
    MakeSmall(column.Add("lowIntMount", sideways).AddMesh("lowIntSteeringWheel", wheel(16), sideways), 16).Hidden();
}

}  // namespace content
