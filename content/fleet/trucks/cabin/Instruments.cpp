// The dials with their needles, and the warning lamps between them.
#include "content/fleet/Materials.h"
#include "content/fleet/Palette.h"
#include "content/fleet/Rows.h"
#include "content/fleet/trucks/cabin/Cabin.h"

namespace content {
using namespace palette;
namespace {

constexpr float DegreesPerKmh = 145.f / 125;
constexpr float DialZero = 206;  // degrees, counter-clockwise from the right

struct Scale {
    float sweep;  // degrees
    int ticks;    // spaces between them
    std::vector<std::string> labels;
    std::string unit;
    int red = 0;  // ticks at the end
};

struct DialLook {
    Look face, ink, bezel;
    float bezelWidth;  // share of the radius
};

DialLook DialLookOf(const TruckStyle& style) {
    const Look glow = Shining(UpholsteryOf(style).glow);
    switch (style.cabin) {
        case Cabin::Work: return {Matt(0x101113), Shining(0xE4F6E8), Grey, 0.1f};
        case Cabin::Modern: return {Matt(0x0E1620), Shining(0xE4ECF6), glow, 0.05f};
        case Cabin::Lounge: return {{glow.color * 0.025f, Made::Screen}, Shining(0xF4F4F8), glow, 0.09f};
        case Cabin::Classic: return {Shining(0xA0957C), Dark, Satin, 0.14f};
        case Cabin::Racing: return {Shining(0xA08418), Dark, Moulded, 0.14f};
    }
    return {};
}

vec2 Towards(float degrees) { return {std::cos(glm::radians(degrees)), std::sin(glm::radians(degrees))}; }

void AddDial(Mesh& mesh, const Surface& surface, vec2 center, float radius, const Scale& scale, const DialLook& look) {
    const int sides = radius > 0.05f ? 24 : 14;
    const Look print{look.ink.color, look.ink.made == Made::Screen ? Made::LampSign : Made::Matt};
    mesh.Panel(look.face, surface, Circle(center, radius, sides), 0.006f, 0);
    AddBead(mesh, look.bezel, Lift(surface, 0.005f), Closed(Circle(center, radius * 1.02f, sides)),
            radius * look.bezelWidth, 0.005f);
    const int labelEvery = scale.labels.size() > 1 ? scale.ticks / int(scale.labels.size() - 1) : scale.ticks;
    for (int tick = 0; tick <= scale.ticks; tick++) {
        const vec2 way = Towards(DialZero - scale.sweep * float(tick) / float(scale.ticks)) * radius;
        const bool major = tick % labelEvery == 0;
        AddStroke(mesh, tick > scale.ticks - scale.red ? Shining(0xF03A28) : look.ink, surface,
                  center + way * (major ? 0.78f : 0.85f), center + way * 0.93f, major ? 0.003f : 0.0016f, 0.007f);
        if (major && !scale.labels.empty())
            mesh.Text(print, scale.labels[size_t(tick / labelEvery)], surface, center + way * 0.58f, radius * 0.15f,
                      0.0075f);
    }
    mesh.Text(print, scale.unit, surface, center - vec2(0, radius * 0.58f), 0.008f, 0.0075f);
}

Mesh Needle(const Surface& surface, vec2 center, float radius, float degrees) {
    Mesh needle;
    AddStroke(needle, Shining(0xFF4820), surface, center - Towards(degrees) * radius * 0.2f,
              center + Towards(degrees) * radius * 0.86f, radius * 0.06f, 0.011f);
    needle.Panel(Black, surface, Circle(center, radius * 0.15f, 10), 0.014f, 0);
    return needle;
}

struct WarningLamp {
    const char* name;
    vec2 place;
    uint32_t color;
    std::vector<Line2> symbol;  // strokes, in millimetres
};

std::vector<WarningLamp> WarningLamps() {
    const Line2 lamp = Joined(Arc({1, 0}, 6, -90, 90, 4), {{1, -6}});
    // clang-format off
    return {
        {"leftSignalIndicator", {-0.034f, 0.07f}, 0x30E070, {{{0, 6}, {-7, 0}, {0, -6}}, {{-7, 0}, {8, 0}}}},
        {"rightSignalIndicator", {0.034f, 0.07f}, 0x30E070, {{{0, 6}, {7, 0}, {0, -6}}, {{7, 0}, {-8, 0}}}},
        {"hazardIndicator", {0, 0.07f}, 0xFF3020, {{{-7, -6}, {7, -6}, {0, 7}, {-7, -6}}}},
        {"dippedBeamIndicator", {-0.034f, 0.038f}, 0x30E070, {lamp, {{-2, 4}, {-8, 2}}, {{-2, 0}, {-8, -2}}, {{-2, -4}, {-8, -6}}}},
        {"highBeamIndicator", {0, 0.038f}, 0x3F8CFF, {lamp, {{-2, 4}, {-8, 4}}, {{-2, 0}, {-8, 0}}, {{-2, -4}, {-8, -4}}}},
        {"wiperIndicator", {0.034f, 0.038f}, 0x30E070, {Joined(Arc({0, -8}, 13, 50, 130, 3), {{0, -6}, {8, 2}}), {{0, -6}, {2, 7}}}},
        {"brakeIndicator", {-0.034f, 0.008f}, 0xFF3020, {Arc({0, 0}, 7, 0, 360, 8), {{-2, -4}, {-2, 4}, {3, 3}, {3, 0}, {-2, 0}}}},
        {"engineWarningIndicator", {0, 0.008f}, 0xFFA020, {{{-8, -3}, {-8, 3}, {-3, 3}, {-3, 5}, {4, 5}, {8, 1}, {8, -5}, {-3, -5}, {-8, -3}}}},
        {"fuelIndicator", {0.034f, 0.008f}, 0xFFA020, {{{-6, -7}, {-6, 7}, {2, 7}, {2, -7}, {-6, -7}}, {{-6, 1}, {2, 1}, {7, -4}, {7, 5}}}},
    };
    // clang-format on
}

Mesh Symbol(const WarningLamp& lamp, const Look& look, float raise) {
    Mesh mesh;
    for (const Line2& stroke : lamp.symbol)
        for (size_t i = 0; i + 1 < stroke.size(); i++)
            AddStroke(mesh, look, Cluster(), lamp.place + stroke[i] * 0.0012f, lamp.place + stroke[i + 1] * 0.0012f,
                      0.0026f, raise);
    return mesh;
}

// The row of lamps that tells a racing driver when to change up.
void AddShiftLights(Mesh& mesh) {
    for (float x : Steps(-0.05f, 0.05f, 5))
        mesh.Panel(Shining(x < -0.02f  ? 0x30E070
                           : x < 0.02f ? 0xFFA020
                                       : 0xFF3020),
                   Cluster(), Circle({x, 0.094f}, 0.006f, 6), 0.006f, 0);
}

}  // namespace

Surface Cluster() { return Facing({DriverX, -0.085f, -0.515f}, {0, 0.34f, -1}); }

Line2 ClusterOutline(Cabin cabin) {
    const bool square = cabin == Cabin::Work || cabin == Cabin::Classic || cabin == Cabin::Lounge;
    const float top = square ? 0.27f : cabin == Cabin::Racing ? 0.21f : 0.24f, bottom = square ? 0.27f : 0.26f;
    return Round({{-bottom, -0.105f}, {bottom, -0.105f}, {top, 0.105f}, {-top, 0.105f}},
                 cabin == Cabin::Modern ? 0.09f : 0.025f, 3, 1);
}

void AddSmallGauge(Mesh& mesh, const TruckStyle& style, const Surface& surface, vec2 center, const char* unit,
                   float degrees) {
    constexpr float radius = 0.036f;
    AddDial(mesh, surface, center, radius, {.sweep = 232, .ticks = 6, .unit = unit}, DialLookOf(style));
    mesh.Add(Needle(surface, center, radius, degrees));
}

Model BuildInstruments(const TruckLayout& truck, Mesh& dials) {
    const TruckStyle& style = truck.shape.style;
    const Surface cluster = Cluster();
    constexpr float radius = 0.078f;
    const Scale speed{
        .sweep = 200 * DegreesPerKmh, .ticks = 20, .labels = {"0", "40", "80", "120", "160", "200"}, .unit = "km/h"};
    const Scale revs{.sweep = 3000 / RpmArrowMultiplier,
                     .ticks = 24,
                     .labels = {"0", "5", "10", "15", "20", "25", "30"},
                     .unit = "x100",
                     .red = 5};
    const Look plate = style.cabin == Cabin::Classic  ? UpholsteryOf(style).inlay
                       : style.cabin == Cabin::Lounge ? Shining(0x0A0E14)
                                                      : Matt(0x15171A);
    dials.Panel(plate, cluster, ClusterOutline(style.cabin), 0.002f, 0);
    Model instruments{.name = "instruments"};
    for (const auto& [name, x, scale] :
         {std::tuple("speedArrow", -0.142f, speed), std::tuple("rpmArrow", 0.142f, revs)}) {
        const vec2 center(x, -0.006f);
        const mat4 pivot = OnAxis(cluster.at(center), cluster.Normal(center));
        AddDial(dials, cluster, center, radius, scale, DialLookOf(style));
        MakeSmall(instruments.Add("dial", pivot).AddMesh(name, Needle(cluster, center, radius, DialZero), pivot));
    }
    dials.Panel(Matt(0x0C0D0F), cluster, Rect({0, 0.018f}, {0.108f, 0.136f}, 0.012f, 1), 0.004f, 0);
    dials.Text(Sign(0x93A6BA), truck.shape.model, cluster, {0, -0.028f},
               FittingHeight(truck.shape.model, 0.09f, 0.014f), 0.006f);
    if (style.cabin == Cabin::Racing) AddShiftLights(dials);
    for (const WarningLamp& lamp : WarningLamps()) {
        dials.Add(Symbol(lamp, Matt(0x33383F), 0.005f));
        MakeSmall(instruments.AddMesh(lamp.name, Symbol(lamp, Shining(lamp.color), 0.007f))).Hidden().material =
            materials::WarningLamp;
    }
    return instruments;
}

}  // namespace content
