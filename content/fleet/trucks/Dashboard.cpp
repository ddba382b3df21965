// The dashboard with its dials and switches, and the steering wheel. Drawn in the cab's own measure.
#include "content/fleet/Badges.h"
#include "content/fleet/Materials.h"
#include "content/fleet/Palette.h"
#include "content/fleet/Rows.h"
#include "content/fleet/trucks/Pieces.h"

namespace content {
using namespace palette;
namespace {

constexpr float DegreesPerKmh = 145.f / 125;
constexpr float DialZero = 206;  // degrees, counter-clockwise from the right

// How far the dashboard's face lies behind the windscreen's foot: its middle swings out towards the driver.
float Depth(float x) { return 0.46f + 0.16f * Smooth(-0.34f, 0.26f, x) * (1 - Smooth(0.2f, 0.62f, x)); }

Surface Fascia() {
    return {[](vec2 p) { return vec3(p.x, p.y, -Depth(p.x) + (p.y + 0.1f) * 0.22f); }};
}

Surface Cluster() { return Facing({DriverX, -0.085f, -0.515f}, {0, 0.34f, -1}); }

// One layer of the dashboard. Its section is (how far before the face, y); 1 stands for "at the windscreen".
void AddLayer(Mesh& mesh, const TruckLayout& truck, const Look& look, const Line2& section) {
    const CabShape& shape = truck.shape.cab;
    const float half = shape.half - 0.06f;
    std::vector<float> xs = Steps(-0.4f, 0.64f, 18);
    xs.insert(xs.begin(), {-half, 0.04f - half, 0.14f - half, 0.3f - half, -0.6f});
    xs.insert(xs.end(), {half - 0.3f, half - 0.14f, half - 0.04f, half});
    std::vector<Line3> rings;
    for (float x : xs) {
        const float intoCorner = std::clamp((std::abs(x) - (half - shape.corner)) / shape.corner, 0.f, 1.f);
        const float rounded = shape.corner * (1 - std::sqrt(1 - intoCorner * intoCorner * 0.9f));
        const float screen = -0.035f - shape.bow * x * x / (shape.half * shape.half) - rounded;
        Line3& ring = rings.emplace_back();
        for (vec2 p : section) {
            const float face = Fascia().at({x, p.y}).z;
            ring.push_back(
                {x, p.y,
                 p.x == 1 ? std::max(screen, face + 0.02f) : std::min(face + p.x, std::max(screen, face + 0.02f))});
        }
    }
    mesh.Loft(look, rings);
}

void AddVent(Mesh& mesh, vec2 center, vec2 size, bool round) {
    const Line2 outline = round ? Circle(center, size.y * 0.62f, 14) : Rect(center, size, 0.016f, 2);
    mesh.Panel(Dark, Fascia(), outline, 0.004f, 0);
    mesh.Rim(Satin, Fascia(), outline, 0.007f, 0.012f);
    const float width = round ? size.y : size.x - 0.016f;
    for (float y : {-0.25f, 0.f, 0.25f})
        mesh.Panel(Grey, Fascia(), Rect(center + vec2(0, y * size.y), {width, 0.005f}, 0, 0), 0.009f, 0);
    mesh.Panel(Satin, Fascia(), Rect(center, {0.02f, 0.01f}, 0, 0), 0.014f, 0);
}

void AddKnob(Mesh& mesh, vec2 center, float radius, const Look& look) {
    const mat4 place = OnAxis(Fascia().at(center), Fascia().Normal(center));
    mesh.Lathe(Grey, {{0.026f, 0}, {0.026f, radius * 0.78f}}, 12, place);
    mesh.Lathe(look, {{0.026f, radius * 0.78f}, {0.022f, radius}, {0, radius * 1.08f}}, 12, place);
}

void AddSwitches(Mesh& mesh, vec2 first, int count) {
    for (int i = 0; i < count; i++) {
        const vec2 center = first + vec2(float(i) * 0.036f, 0);
        mesh.Panel(Black, Fascia(), Rect(center, {0.031f, 0.042f}, 0, 0), 0.014f, 0.003f);
        mesh.Panel(Shining(i % 4 == 2 ? 0xE89A30 : 0x8FA3B5), Fascia(),
                   Rect(center + vec2(0, 0.006f), {0.011f, 0.008f}, 0, 0), 0.0155f, 0);
    }
}

void AddStroke(Mesh& mesh, const Look& look, const Surface& surface, vec2 from, vec2 to, float width, float raise) {
    const vec2 along = glm::normalize(to - from);
    const vec2 aside = vec2(-along.y, along.x) * width * 0.5f;
    mesh.Panel(look, surface, {from - aside, to - aside, to + aside, from + aside}, raise, 0);
}

struct Scale {
    float sweep;  // degrees
    int ticks;    // spaces between them
    std::vector<std::string> labels;
    std::string unit;
    int red = 0;  // ticks at the end
};

vec2 Towards(float degrees) { return {std::cos(glm::radians(degrees)), std::sin(glm::radians(degrees))}; }

void AddDial(Mesh& mesh, const Surface& surface, vec2 center, float radius, const Scale& scale, Cabin cabin) {
    const Look ink = Shining(cabin == Cabin::Classic ? 0xF6E6C0 : 0xE4ECF6);
    mesh.Panel(Matt(cabin == Cabin::Modern ? 0x0E1620 : 0x101113), surface, Circle(center, radius, 28), 0.006f, 0);
    const Look bezel = cabin == Cabin::Modern ? Shining(0x3F9BE0) : Satin;
    mesh.Rim(bezel, surface, Circle(center, radius * 1.06f, 28), radius * (cabin == Cabin::Modern ? 0.04f : 0.09f),
             0.011f);
    const int labelEvery = scale.labels.size() > 1 ? scale.ticks / int(scale.labels.size() - 1) : scale.ticks;
    for (int tick = 0; tick <= scale.ticks; tick++) {
        const vec2 way = Towards(DialZero - scale.sweep * float(tick) / float(scale.ticks)) * radius;
        const bool major = tick % labelEvery == 0;
        const Look& look = tick > scale.ticks - scale.red ? Shining(0xF03A28) : ink;
        AddStroke(mesh, look, surface, center + way * (major ? 0.78f : 0.85f), center + way * 0.93f,
                  major ? 0.003f : 0.0016f, 0.007f);
        if (major && !scale.labels.empty())
            mesh.Text({ink.color, Made::LampSign}, scale.labels[size_t(tick / labelEvery)], surface,
                      center + way * 0.58f, radius * 0.16f, 0.0075f);
    }
    mesh.Text(Sign(0x93A6BA), scale.unit, surface, center - vec2(0, radius * 0.58f), 0.008f, 0.0075f);
}

Mesh Needle(const Surface& surface, vec2 center, float radius, float degrees) {
    Mesh needle;
    AddStroke(needle, Shining(0xFF5A28), surface, center - Towards(degrees) * radius * 0.2f,
              center + Towards(degrees) * radius * 0.86f, radius * 0.07f, 0.011f);
    needle.Panel(Black, surface, Circle(center, radius * 0.15f, 10), 0.014f, 0.002f);
    return needle;
}

void AddClassicConsole(Mesh& mesh, const Upholstery& trim) {
    const Surface board = Lift(Fascia(), 0.012f);
    mesh.Skin(trim.inlay, board, Steps(-0.24f, 0.24f, 8), {-0.30f, -0.035f});
    const char* units[] = {"OIL", "AIR", "VOLT", "TEMP"};
    for (int i = 0; i < 4; i++) {
        const vec2 center(-0.165f + float(i) * 0.108f, -0.09f);
        AddDial(mesh, board, center, 0.039f, {.sweep = 232, .ticks = 8, .unit = units[i]}, Cabin::Classic);
        mesh.Add(Needle(board, center, 0.039f, 120 - 25 * float(i % 3)));
    }
    for (float x : Steps(-0.19f, 0.19f, 8))
        mesh.Tube(Satin, {board.at({x, -0.18f}), board.Above({x, -0.17f}, 0.03f)}, 0.005f, 5);
    for (float x : {-0.12f, 0.f, 0.12f}) AddKnob(mesh, {x, -0.25f}, 0.022f, Satin);
}

void AddRadio(Mesh& mesh, const Surface& surface, vec2 center) {
    mesh.Panel(Black, surface, Rect(center, {0.24f, 0.07f}, 0.008f, 1), 0.016f, 0.004f);
    mesh.Panel(Shining(0x3A2408), surface, Rect(center + vec2(0, 0.01f), {0.13f, 0.028f}, 0, 0), 0.018f, 0);
    mesh.Text(Sign(0xFFB347), "RIGWAY FM", surface, center + vec2(0, 0.01f), 0.013f, 0.02f);
    for (float x : Steps(-0.05f, 0.05f, 4))
        mesh.Panel(Grey, surface, Rect(center + vec2(x, -0.019f), {0.02f, 0.011f}, 0, 0), 0.019f, 0);
    for (float x : {-0.093f, 0.093f})
        mesh.Panel(Satin, surface, Circle(center + vec2(x, 0), 0.016f, 10), 0.03f, 0.003f);
}

void AddTouchScreen(Mesh& mesh, const TruckLayout& truck) {
    const Surface screen = Facing({-0.03f, -0.045f, -0.585f}, {-0.36f, 0.2f, -1});
    mesh.Panel(Black, Reversed(screen), Rect({0, 0}, {0.33f, 0.19f}, 0.018f, 2), 0.03f, 0.015f);
    mesh.Panel(GlossBlack, screen, Rect({0, 0}, {0.33f, 0.19f}, 0.018f, 2), 0.008f, 0.003f);
    const size_t first = mesh.Mark();
    mesh.Skin(Shining(0x10283A), Lift(screen, 0.009f), {-0.15f, 0.15f}, {-0.08f, 0.08f});
    for (MeshPoint& vertex : std::span(mesh.vertices).subspan(first))
        if (vertex.uv.y > 0) vertex.color = Hex(0x23506E);
    mesh.Text(Sign(0xBFD4E6), ShownMakerName(truck.shape.maker), screen, {0, 0.064f}, 0.01f);
    mesh.Panel(Shining(HouseOrange), screen, Rect({-0.1f, 0.008f}, {0.066f, 0.066f}, 0.01f, 2), 0.01f, 0);
    mesh.Text(Sign(HouseCream), "FM", screen, {-0.1f, 0.008f}, 0.024f);
    mesh.Text(Sign(0xF4F8FF), "Rigway Radio", screen, {0.038f, 0.026f}, 0.017f);
    for (uint32_t bar = 0; bar < 16; bar++) {
        const vec2 foot(-0.043f + float(bar) * 0.011f, -0.024f);
        AddStroke(mesh, Shining(0x5CC4F2), screen, foot, foot + vec2(0, 0.005f + 0.022f * Chance(bar)), 0.007f, 0.01f);
    }
    for (float x : Steps(-0.112f, 0.112f, 4))
        mesh.Panel(Shining(0x2E5672), screen, Rect({x, -0.058f}, {0.048f, 0.024f}, 0.005f, 1), 0.01f, 0);
}

void AddConsole(Mesh& mesh, const TruckLayout& truck, const Upholstery& trim) {
    const Cabin cabin = truck.shape.style.cabin;
    if (cabin == Cabin::Classic) return AddClassicConsole(mesh, trim);
    if (cabin == Cabin::Modern) {
        AddTouchScreen(mesh, truck);
    } else {
        AddRadio(mesh, Fascia(), {-0.09f, -0.09f});
        AddVent(mesh, {0.14f, -0.09f}, {0.15f, 0.065f}, false);
    }
    AddSwitches(mesh, {-0.2f, -0.195f}, 11);
    for (float x : {-0.14f, -0.04f, 0.06f}) AddKnob(mesh, {x, -0.27f}, 0.024f, Satin);
    mesh.Panel({Hex(0xE02418), Made::Screen}, Fascia(), {{0.15f, -0.285f}, {0.19f, -0.285f}, {0.17f, -0.252f}}, 0.012f,
               0.002f);
}

Line2 ClusterOutline(Cabin cabin) {
    return Round({{-0.25f, -0.105f}, {0.25f, -0.105f}, {0.23f, 0.105f}, {-0.23f, 0.105f}},
                 cabin == Cabin::Classic ? 0.03f : 0.085f, 4, 1);
}

// The hood over the dials.
void AddBinnacle(Mesh& mesh, const Upholstery& trim, Cabin cabin) {
    const Surface cluster = Cluster();
    const Line2 outline = ClusterOutline(cabin);
    struct Ring {
        float grow, out, overhang;
    };
    const Ring rings[] = {
        {0, 0, 0},           {0.004f, 0.02f, 0.03f}, {0.014f, 0.025f, 0.036f}, {0.024f, 0.015f, 0.03f},
        {0.028f, -0.08f, 0}, {-0.03f, -0.22f, 0}};
    const vec3 towardsDriver(0, 0, -1);
    auto point = [&](size_t ring, size_t i) {
        const vec2 p = Shrink(outline, -rings[ring].grow)[i % outline.size()];
        return cluster.at(p) + towardsDriver * (rings[ring].out + rings[ring].overhang * (p.y + 0.105f) / 0.21f);
    };
    const auto base = uint32_t(mesh.Mark());
    const auto count = uint32_t(outline.size());
    for (size_t ring = 0; ring < std::size(rings); ring++)
        for (size_t i = 0; i < count; i++) {
            const vec3 around = point(ring, i + 1) - point(ring, i + count - 1);
            const vec3 along = point(std::min(ring + 1, std::size(rings) - 1), i) - point(ring > 0 ? ring - 1 : 0, i);
            mesh.Point(point(ring, i), glm::normalize(glm::cross(around, along)), trim.upper);
        }
    for (uint32_t ring = base; ring + count < mesh.Mark(); ring += count)
        for (uint32_t i = 0; i < count; i++)
            mesh.Quad(ring + i, ring + (i + 1) % count, ring + count + (i + 1) % count, ring + count + i);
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

// Lies in x and y, with the driver on its -z side.
Mesh BuildSteeringWheel(const TruckLayout& truck, int sides) {
    const Upholstery trim = UpholsteryOf(truck.shape.style);
    const Cabin cabin = truck.shape.style.cabin;
    const Look grip = cabin == Cabin::Classic ? trim.inlay : Plastic(0x323336);
    Mesh wheel;
    Line2 section = Arc({0, 0.222f}, cabin == Cabin::Classic ? 0.013f : 0.016f, 0, 360, 10);
    wheel.Lathe(grip, section, sides, Forward);
    const Surface face = Facing({0, 0, 0.012f}, {0, 0, -1});
    if (cabin == Cabin::Classic) {
        for (float angle : {-8.f, 188.f, 270.f})
            wheel.Box(Satin, vec3(Towards(angle) * 0.125f, 0.008f), {0.19f, 0.04f, 0.008f}, 0.003f,
                      mat3(Turned(angle, {0, 0, 1})));
        wheel.Panel(Black, face, Circle({0, 0}, 0.058f, 18), 0.028f, 0.012f);
    } else {
        for (float side : {-1.f, 1.f}) {
            wheel.Box(Black, {side * 0.145f, 0, 0.006f}, {0.15f, 0.058f, 0.024f}, 0.01f);
            wheel.Box(cabin == Cabin::Modern ? Satin : Black, {side * 0.075f, -0.135f, 0.008f}, {0.026f, 0.16f, 0.016f},
                      0.006f, mat3(Turned(side * 20, {0, 0, 1})));
            for (int key = 0; key < 4 && sides > 20; key++)
                wheel.Panel(Grey, face,
                            Rect({side * (0.118f + float(key % 2) * 0.034f), float(key / 2) * 0.023f - 0.012f},
                                 {0.029f, 0.018f}, 0, 0),
                            0.022f, 0.002f);
        }
        wheel.Panel(Plastic(0x404144), face,
                    Round({{-0.07f, -0.085f}, {0.07f, -0.085f}, {0.1f, 0.04f}, {-0.1f, 0.04f}}, 0.04f, 3), 0.03f,
                    0.016f);
    }
    if (sides > 20)
        AddBadge(wheel, truck.shape.maker, Lift(face, 0.03f), {0, cabin == Cabin::Classic ? 0 : -0.018f}, 0.042f);
    wheel.Lathe(Black, {{0.06f, 0.04f}, {0.01f, 0.06f}}, 10, Forward);
    wheel.BakeLight(0.5f, false);
    return wheel;
}

}  // namespace

Mesh BuildDashboard(const TruckLayout& truck) {
    const Upholstery trim = UpholsteryOf(truck.shape.style);
    const bool classic = truck.shape.style.cabin == Cabin::Classic;
    Mesh mesh;
    AddLayer(mesh, truck, trim.upper,
             {{1, -0.15f},
              {1, -0.005f},
              {0.12f, -0.002f},
              {0.03f, -0.012f},
              {0.004f, -0.028f},
              {0, -0.045f},
              {0, -0.14f},
              {0.004f, -0.15f}});
    AddLayer(mesh, truck, trim.inlay,
             {{0.02f, -0.14f}, {-0.004f, -0.142f}, {-0.008f, -0.152f}, {-0.004f, -0.164f}, {0.02f, -0.166f}});
    AddLayer(mesh, truck, trim.stitch, {{0.012f, -0.022f}, {0.006f, -0.024f}, {0.003f, -0.027f}, {0.012f, -0.029f}});
    AddLayer(mesh, truck, trim.lower,
             {{1, -0.64f},
              {1, -0.15f},
              {0.004f, -0.15f},
              {0, -0.17f},
              {0, -0.31f},
              {0.02f, -0.35f},
              {0.2f, -0.42f},
              {0.3f, -0.64f}});
    AddBinnacle(mesh, trim, truck.shape.style.cabin);
    AddConsole(mesh, truck, trim);
    const float outer = truck.shape.cab.half - 0.2f;
    for (float x : {-outer, outer, 0.6f}) AddVent(mesh, {x, -0.09f}, {0.14f, 0.065f}, classic);
    AddKnob(mesh, {-outer + 0.02f, -0.23f}, 0.024f, Satin);
    mesh.Rim(trim.upper, Fascia(), Rect({0.78f, -0.245f}, {0.42f, 0.11f}, 0.02f, 2), 0.005f, 0.003f);
    mesh.Panel(Satin, Fascia(), Rect({0.78f, -0.215f}, {0.09f, 0.018f}, 0.006f, 1), 0.01f, 0.003f);
    const Surface top = Facing({0, -0.003f, -0.13f - truck.shape.cab.bow * 0.4f}, {0, 1, 0});
    for (float x : Steps(-0.6f, 0.6f, 3)) mesh.Panel(Dark, top, Rect({x, 0}, {0.3f, 0.022f}, 0.008f, 1), 0.002f, 0);
    mesh.Box(trim.lower, {0, -0.5f, -0.95f}, {0.4f, 0.28f, 0.8f}, 0.05f);  // the hump over the engine
    mesh.Tube(classic ? Satin : Black, {{-0.12f, -0.38f, -0.95f}, {-0.14f, -0.2f, -0.98f}}, 0.01f, 6);
    mesh.Ball(Black, {-0.14f, -0.18f, -0.98f}, {0.026f, 0.038f, 0.026f}, 10);
    mesh.Tube(Black, {SteeringHub - SteeringAxis * 0.05f, SteeringHub - SteeringAxis * 0.55f}, 0.05f, 10);
    for (float side : {-1.f, 1.f}) {
        const vec3 root = SteeringHub - SteeringAxis * 0.09f;
        mesh.Tube(Black, {root, root + vec3(side * 0.19f, 0.035f, 0.01f)}, 0.009f, 6);
    }
    mesh.BakeLight(0.6f, false);
    mesh.Move(0, At(truck.InCab({0, 0, 0})));
    return mesh;
}

void AddInstruments(Model& cab, Mesh& dashboard, const TruckLayout& truck) {
    const Cabin cabin = truck.shape.style.cabin;
    const Surface cluster = Cluster();
    constexpr float radius = 0.074f;
    const Scale speed{
        .sweep = 200 * DegreesPerKmh, .ticks = 20, .labels = {"0", "40", "80", "120", "160", "200"}, .unit = "km/h"};
    const Scale revs{.sweep = 3000 / RpmArrowMultiplier,
                     .ticks = 24,
                     .labels = {"0", "5", "10", "15", "20", "25", "30"},
                     .unit = "x100",
                     .red = 5};
    Mesh dials;
    dials.Panel(cabin == Cabin::Classic ? UpholsteryOf(truck.shape.style).inlay : Matt(0x15171A), cluster,
                ClusterOutline(cabin), 0.002f, 0);
    Model instruments{.name = "instruments"};
    for (const auto& [name, x, scale] :
         {std::tuple("speedArrow", -0.135f, speed), std::tuple("rpmArrow", 0.135f, revs)}) {
        const vec2 center(x, -0.006f);
        const mat4 pivot = OnAxis(cluster.at(center), cluster.Normal(center));
        AddDial(dials, cluster, center, radius, scale, cabin);
        MakeSmall(instruments.Add("dial", pivot).AddMesh(name, Needle(cluster, center, radius, DialZero), pivot));
    }
    dials.Panel(Matt(0x0C0D0F), cluster, Rect({0, 0.02f}, {0.108f, 0.14f}, 0.012f, 2), 0.004f, 0);
    dials.Text(Sign(0x93A6BA), truck.shape.model, cluster, {0, -0.028f},
               FittingHeight(truck.shape.model, 0.09f, 0.014f), 0.006f);
    for (const WarningLamp& lamp : WarningLamps()) {
        dials.Add(Symbol(lamp, Matt(0x33383F), 0.005f));
        MakeSmall(instruments.AddMesh(lamp.name, Symbol(lamp, Shining(lamp.color), 0.007f))).Hidden().material =
            materials::WarningLamp;
    }
    const mat4 place = At(truck.InCab({0, 0, 0}));
    dashboard.Add(dials, place);
    instruments.Move(place);
    cab.children.push_back(std::move(instruments));
}

void AddSteering(Model& cab, const TruckLayout& truck) {
    const vec3 hub = truck.InCab(SteeringHub);
    const mat4 pivot = OnAxis(hub, SteeringAxis);
    auto wheel = [&](int sides) {
        Mesh mesh = BuildSteeringWheel(truck, sides);
        mesh.Move(0, Looking(hub, -SteeringAxis));
        return mesh;
    };
    Model& column = cab.Add("steeringColumn", pivot);
    MakeSmall(column.Add("steeringWheel", pivot).AddMesh("highIntSteeringWheel", wheel(40), pivot), 16);
    // The driver's hands lie on its y, so that points to the right.
    const mat4 sideways = OnAxis(hub, SteeringAxis, {1, 0, 0});
    MakeSmall(column.Add("lowIntMount", sideways).AddMesh("lowIntSteeringWheel", wheel(16), sideways), 16).Hidden();
}

}  // namespace content
