// The dashboard with its vents, switches and screens.
#include "content/fleet/Badges.h"
#include "content/fleet/Palette.h"
#include "content/fleet/trucks/cabin/Cabin.h"

namespace content {
using namespace palette;
namespace {

// (x, how far the face lies behind the windscreen's foot): its middle swings out towards the driver.
Line2 PlanOf(Cabin cabin) {
    // clang-format off
    switch (cabin) {
        case Cabin::Work: return {{-0.28f, 0.46f}, {-0.255f, 0.55f}, {-0.24f, 0.56f}, {0.27f, 0.6f}, {0.29f, 0.59f}, {0.33f, 0.46f}};
        case Cabin::Modern: return {{-0.34f, 0.46f}, {-0.24f, 0.472f}, {-0.12f, 0.51f}, {0.1f, 0.59f}, {0.2f, 0.615f}, {0.3f, 0.61f}, {0.45f, 0.56f}, {0.62f, 0.49f}, {0.8f, 0.46f}};
        case Cabin::Lounge: return {{-0.34f, 0.46f}, {-0.24f, 0.48f}, {0.12f, 0.62f}, {0.22f, 0.645f}, {0.32f, 0.64f}, {0.45f, 0.59f}, {0.6f, 0.51f}, {0.75f, 0.47f}, {0.85f, 0.46f}};
        case Cabin::Classic: return {{-0.28f, 0.46f}, {-0.26f, 0.48f}, {0.25f, 0.68f}, {0.28f, 0.67f}, {0.34f, 0.46f}};
        case Cabin::Racing: return {{-0.28f, 0.46f}, {-0.25f, 0.5f}, {0.17f, 0.64f}, {0.2f, 0.63f}, {0.3f, 0.4f}};
    }
    // clang-format on
    return {};
}

Line2 Smoothed(const Line2& line) {
    Line2 smooth{line.front()};
    for (size_t i = 0; i + 1 < line.size(); i++)
        for (float share : {0.25f, 0.75f}) smooth.push_back(glm::mix(line[i], line[i + 1], share));
    smooth.push_back(line.back());
    return smooth;
}

float ValueAt(const Line2& plan, float x) {
    if (x <= plan.front().x) return plan.front().y;
    for (size_t i = 1; i < plan.size(); i++)
        if (x < plan[i].x) return glm::mix(plan[i - 1].y, plan[i].y, (x - plan[i - 1].x) / (plan[i].x - plan[i - 1].x));
    return plan.back().y;
}

constexpr float BrowTop = 0.006f;

struct LargeScreen {
    Surface face;
    vec2 size;

    // The map's square, on the driver's side.
    float MapSide() const { return size.y - 0.04f; }
    float MapMiddle() const { return (MapSide() - size.x) / 2 + 0.018f; }
};

std::optional<LargeScreen> LargeScreenOf(Cabin cabin) {
    switch (cabin) {
        case Cabin::Modern: return {{Facing({-0.05f, -0.04f, -0.605f}, {-0.36f, 0.2f, -1}), {0.37f, 0.19f}}};
        case Cabin::Lounge: return {{Facing({-0.085f, -0.075f, -0.625f}, {-0.42f, 0.3f, -1}), {0.42f, 0.215f}}};
        default: return std::nullopt;
    }
}

class Dashboard {
public:
    explicit Dashboard(const TruckLayout& truck)
        : truck(truck),
          cabin(truck.shape.style.cabin),
          trim(UpholsteryOf(truck.shape.style)),
          plan(cabin == Cabin::Modern || cabin == Cabin::Lounge ? Smoothed(PlanOf(cabin)) : PlanOf(cabin)),
          fascia{[this](vec2 p) { return vec3(p.x, p.y, -ValueAt(plan, p.x) + (p.y + 0.1f) * 0.22f); }} {}

    Mesh Build() {
        AddBody();
        AddTop();
        AddBinnacle(mesh, truck.shape.style);
        switch (cabin) {
            case Cabin::Work: AddWorkConsole(); break;
            case Cabin::Modern: AddModernConsole(); break;
            case Cabin::Lounge: AddLoungeConsole(); break;
            case Cabin::Classic: AddGaugeBoard(2); break;
            case Cabin::Racing: AddGaugeBoard(1); break;
        }
        AddEnds();
        AddControls();
        return std::move(mesh);
    }

private:
    float Half() const { return truck.shape.cab.half - 0.07f; }

    // z of the dashboard's far edge.
    float AtWindscreen(float x) const {
        const CabShape& shape = truck.shape.cab;
        const float intoCorner = std::clamp((std::abs(x) - (Half() - shape.corner)) / shape.corner, 0.f, 1.f);
        return -0.035f - shape.bow * x * x / (shape.half * shape.half) -
               shape.corner * (1 - std::sqrt(1 - intoCorner * intoCorner * 0.9f));
    }

    std::vector<float> Columns() const {
        const float half = Half();
        std::vector<float> xs{-half,       0.04f - half, 0.14f - half, 0.3f - half, -0.56f,
                              half - 0.3f, half - 0.14f, half - 0.04f, half};
        for (vec2 knot : plan)
            if (knot.x < half - 0.32f) xs.push_back(knot.x);
        std::ranges::sort(xs);
        return xs;
    }

    // Its section is (how far before the face, y); 1 stands for "at the windscreen".
    void AddLayer(const Look& look, const Line2& section) {
        std::vector<Line3> rings;
        for (float x : Columns()) {
            Line3& ring = rings.emplace_back();
            for (vec2 p : section) {
                const float face = fascia.at({x, p.y}).z;
                ring.push_back({x, p.y, std::min(face + p.x, std::max(AtWindscreen(x), face + 0.02f))});
            }
        }
        mesh.Loft(look, rings);
    }

    // Runs from door to door.
    Line2 Across(float y) const {
        Line2 line;
        for (float x : Columns()) line.push_back({x, y});
        return line;
    }

    void AddStitches(const Surface& surface, const Line2& line) {
        constexpr float Pitch = 0.013f;
        const Look thread{glm::mix(trim.stitch.color, trim.pad.color, 0.45f), Made::Cloth};
        for (float x = line.front().x + 0.1f; x < line.back().x - 0.1f; x += Pitch) {
            const float to = x + Pitch * 0.62f;
            AddStroke(mesh, thread, surface, {x, ValueAt(line, x)}, {to, ValueAt(line, to)}, 0.0022f, 0.0015f);
        }
    }

    // From the top: a dark cowl, a padded brow that overhangs, the inlay with the vents, and the coloured knee roll.
    void AddBody() {
        AddLayer(trim.upper, {{1, -0.1f}, {1, -0.005f}, {0.1f, -0.005f}, {0.1f, -0.1f}});
        AddLayer(trim.pad, {{0.15f, -0.05f},
                            {0.15f, -0.006f},
                            {0.135f, 0.003f},
                            {0.11f, BrowTop},
                            {0.025f, BrowTop},
                            {-0.002f, -0.001f},
                            {-0.018f, -0.014f},
                            {-0.022f, -0.03f},
                            {-0.014f, -0.044f},
                            {0.004f, -0.05f}});
        AddLayer(trim.inlay, {{0.1f, -0.15f}, {0.1f, -0.045f}, {0, -0.045f}, {0, -0.075f}, {0, -0.15f}});
        AddLayer(trim.lower, {{1, -0.66f},
                              {1, -0.15f},
                              {0.002f, -0.15f},
                              {0, -0.19f},
                              {0, -0.31f},
                              {0.02f, -0.35f},
                              {0.1f, -0.42f},
                              {0.16f, -0.66f}});
        AddBead(mesh, Moulded, fascia, Across(-0.15f), 0.026f, 0.008f);
        if (cabin == Cabin::Work) return;
        AddBead(mesh, Satin, fascia, Across(-0.139f), 0.009f, 0.011f);
        if (cabin == Cabin::Modern || cabin == Cabin::Lounge)
            AddBead(mesh, Shining(trim.glow), fascia, Across(-0.156f), 0.005f, 0.011f);
        Line2 seam = Across(0);
        for (vec2& p : seam) p.y = fascia.at({p.x, BrowTop}).z + 0.036f;
        AddStitches(Facing({0, BrowTop, 0}, {0, 1, 0}), seam);
    }

    // The slots that blow at the glass, and a mat for odds and ends.
    void AddTop() {
        const Surface top = Facing({0, -0.003f, 0}, {0, 1, 0});
        for (float x : Steps(-0.66f, 0.66f, 3)) {
            const auto slot = [&](float aside) { return vec2(x + aside, AtWindscreen(x + aside) - 0.09f); };
            AddStroke(mesh, Dark, top, slot(-0.17f), slot(0.17f), 0.06f, 0.001f);
            for (float aside : Steps(-0.17f, 0.17f, 10))
                AddStroke(mesh, trim.upper, top, slot(aside) - vec2(0, 0.03f), slot(aside) + vec2(0, 0.03f), 0.008f,
                          0.003f);
        }
        const Line2 mat = Rect({0.16f, -0.285f}, {0.44f, 0.15f}, 0.03f, 2);
        mesh.Panel(Rubber, top, mat, 0.002f, 0);
        AddBead(mesh, trim.upper, top, Closed(mat), 0.02f, 0.008f);
        if (cabin != Cabin::Work) return;
        const Surface papers = Flat({0.05f, 0.01f, -0.33f}, {0.98f, 0, -0.2f}, {0.2f, 0, 0.98f});  // the delivery note
        mesh.Panel(Cloth(0x8A6A47), papers, Rect({0, 0}, {0.24f, 0.17f}, 0), 0.002f, 0);
        mesh.Panel(Cloth(0xE8E6DE), papers, Rect({0.008f, 0}, {0.2f, 0.15f}, 0), 0.004f, 0);
        for (float x : Steps(-0.05f, 0.07f, 4))
            AddStroke(mesh, Cloth(0x70747C), papers, {x, -0.055f}, {x, 0.05f}, 0.006f, 0.005f);
        AddBead(mesh, Satin, papers, {{-0.095f, -0.035f}, {-0.095f, 0.035f}}, 0.025f, 0.016f);
    }

    void AddVent(vec2 center, vec2 size) {
        const bool round = cabin == Cabin::Classic || cabin == Cabin::Racing;
        const Line2 outline = round ? Circle(center, size.y * 0.6f, 12) : Rect(center, size, 0.012f, 1);
        const vec2 half((round ? size.y : size.x) / 2 - 0.006f, 0);
        mesh.Panel(Dark, fascia, outline, 0.004f, 0);
        AddBead(mesh, cabin == Cabin::Work ? Moulded : Satin, fascia, Closed(outline), 0.009f, 0.012f);
        for (float y : {-0.27f, 0.f, 0.27f})
            AddBead(mesh, Grey, Lift(fascia, 0.004f),
                    {center + vec2(0, y * size.y) - half, center + vec2(0, y * size.y) + half}, 0.008f, 0.006f);
        AddStroke(mesh, Satin, fascia, center - vec2(0.01f, 0), center + vec2(0.01f, 0), 0.008f, 0.013f);
    }

    void AddKnob(vec2 center, float radius, const Look& look = Moulded) {
        const mat4 place = OnAxis(fascia.at(center), fascia.Normal(center));
        mesh.Lathe(look, {{0.028f, 0}, {0.028f, radius * 0.72f}}, 14, place);
        mesh.Lathe(Satin, {{0.028f, radius * 0.72f}, {0.024f, radius * 0.88f}}, 14, place);
        mesh.Lathe(Moulded, {{0.024f, radius * 0.88f}, {0, radius * 1.08f}}, 14, place);
        AddStroke(mesh, Shining(0xC8D4E0), fascia, center + vec2(0, radius * 0.2f), center + vec2(0, radius * 0.65f),
                  0.003f, 0.029f);
    }

    // The dark plate that holds the switches.
    void AddPlate(vec4 room) {
        const Line2 outline = Round(Corners(room), 0.02f, 2, 0.08f);
        mesh.Panel(cabin == Cabin::Work ? Moulded : GlossBlack, fascia, outline, 0.004f, 0);
        if (cabin != Cabin::Work) AddBead(mesh, Satin, fascia, Closed(outline), 0.006f, 0.008f);
    }

    void AddSwitches(vec2 first, int count) {
        for (int i = 0; i < count; i++) {
            const vec2 center = first + vec2(float(i) * 0.036f, 0);
            mesh.Panel(Grey, fascia, Rect(center, {0.031f, 0.036f}, 0), 0.014f, 0.003f);
            AddStroke(mesh, Shining(i % 4 == 2 ? 0xE89A30 : 0x8FA3B5), fascia, center + vec2(-0.007f, 0.008f),
                      center + vec2(0.007f, 0.008f), 0.004f, 0.0155f);
        }
    }

    void AddRadio(vec2 center) {
        mesh.Panel(Moulded, fascia, Rect(center, {0.24f, 0.07f}, 0), 0.016f, 0.004f);
        mesh.Panel(Shining(0x3A2408), fascia, Rect(center + vec2(0, 0.01f), {0.13f, 0.028f}, 0), 0.018f, 0);
        mesh.Text(Sign(0xFFB347), "RIGWAY FM", fascia, center + vec2(0, 0.01f), 0.013f, 0.02f);
        for (float x : Steps(-0.05f, 0.05f, 4))
            AddStroke(mesh, Satin, fascia, center + vec2(x - 0.009f, -0.019f), center + vec2(x + 0.009f, -0.019f),
                      0.009f, 0.019f);
        for (float x : {-0.093f, 0.093f}) AddKnob(center + vec2(x, 0), 0.016f);
    }

    // One slab for the map, which is a part of its own, and the radio.
    void AddScreens() {
        const LargeScreen slab = *LargeScreenOf(cabin);
        const vec3 glow = Hex(trim.glow);
        const Line2 outline = Rect({0, 0}, slab.size, 0.018f, 2);
        mesh.Panel(Moulded, Reversed(slab.face), outline, 0.04f, 0.015f);
        mesh.Panel(cabin == Cabin::Lounge ? Satin : GlossBlack, slab.face, outline, 0.008f, 0.003f);
        const vec2 half = slab.size / 2.f - (cabin == Cabin::Lounge ? 0.007f : 0.015f);
        const size_t first = mesh.Mark();
        mesh.Skin(Shining(0x0A0E14), Lift(slab.face, 0.009f), {-half.x, half.x}, {-half.y, half.y});
        for (MeshPoint& point : std::span(mesh.vertices).subspan(first))
            if (point.uv.y < 0) point.color += glow * (point.uv.x > 0 ? 0.1f : 0.03f);

        constexpr float RadioWidth = 0.28f;
        const float left = slab.MapMiddle() + slab.MapSide() / 2 + 0.008f, scale = (half.x - left) / RadioWidth;
        const vec2 middle((left + half.x) / 2, 0);
        AddRadioScreen({[=](vec2 p) { return slab.face.at(middle + p * scale); }}, half.y / scale, scale);
    }

    void AddRadioScreen(const Surface& screen, float top, float scale) {
        mesh.Text(Sign(0xBFD4E6), ShownMakerName(truck.shape.maker), screen, {0, top - 0.02f}, 0.014f);
        mesh.Panel(Shining(HouseOrange), screen, Rect({-0.1f, 0.008f}, {0.066f, 0.066f}, 0.014f, 3), 0.01f, 0);
        mesh.Text(Sign(HouseCream), "FM", screen, {-0.1f, 0.008f}, 0.024f);
        mesh.Text(Sign(0xF4F8FF), "Rigway Radio", screen, {0.038f, 0.026f}, 0.017f);
        for (uint32_t bar = 0; bar < 16; bar++) {
            const vec2 foot(-0.043f + float(bar) * 0.011f, -0.024f);
            AddStroke(mesh, Shining(trim.glow), screen, foot, foot + vec2(0, 0.005f + 0.022f * Chance(bar)),
                      0.007f * scale, 0.01f);
        }
        for (int key = -1; key <= 1; key++) AddScreenKey(screen, {float(key) * 0.094f, 0.022f - top}, key);
    }

    // Back (-1), pause (0) or on (1).
    void AddScreenKey(const Surface& screen, vec2 middle, int way) {
        const Look ink = Shining(0xE8EEF6);
        mesh.Panel({Hex(trim.glow) * 0.2f, Made::Screen}, screen, Rect(middle, {0.086f, 0.026f}, 0), 0.01f, 0);
        for (float x : {-0.005f, 0.005f}) {
            const vec2 p = middle + vec2(x, 0), up(0, 0.007f), ahead(float(way) * 0.005f, 0);
            if (way == 0)
                AddStroke(mesh, ink, screen, p - up, p + up, 0.004f, 0.011f);
            else
                mesh.Panel(ink, screen, {p - ahead - up, p + ahead, p - ahead + up}, 0.011f, 0);
        }
    }

    void AddWorkConsole() {
        AddPlate({-0.23f, -0.305f, 0.25f, -0.17f});
        AddRadio({-0.1f, -0.096f});
        AddVent({0.14f, -0.096f}, {0.17f, 0.065f});
        AddSwitches({-0.2f, -0.2f}, 8);
        AddKnob({0.13f, -0.2f}, 0.022f, Plastic(0xE8B818));  // the brakes of truck and trailer
        AddKnob({0.2f, -0.2f}, 0.022f, Plastic(0xC82418));
        for (float x : {-0.15f, -0.05f, 0.05f}) AddKnob({x, -0.27f}, 0.024f);
    }

    void AddModernConsole() {
        AddScreens();
        AddPlate({-0.21f, -0.305f, 0.17f, -0.17f});
        AddSwitches({-0.18f, -0.2f}, 10);
        for (float x : {-0.12f, -0.03f, 0.06f}) AddKnob({x, -0.27f}, 0.024f);
    }

    void AddLoungeConsole() {
        AddScreens();
        for (float x : {-0.14f, 0.03f}) AddVent({x, -0.235f}, {0.15f, 0.05f});
        for (float x : {-0.17f, -0.055f, 0.06f}) AddKnob({x, -0.29f}, 0.016f);
    }

    // A flat board of wood or carbon with rows of gauges and toggles.
    void AddGaugeBoard(int rows) {
        const float left = plan[1].x + 0.01f, right = plan[2].x - 0.01f;
        const Line2 outline = Round(Corners({left, -0.31f, right, -0.05f}), 0.02f, 1, 9);
        mesh.Panel(trim.inlay, fascia, outline, 0.014f, 0.004f);
        const Surface board = Lift(fascia, 0.014f);
        AddBead(mesh, Satin, board, Closed(outline), 0.007f, 0.004f);
        const char* units[] = {"OIL", "AIR", "VOLT", "TEMP", "AXLE", "BOOST", "GEAR", "LOAD"};
        for (int i = 0; i < rows * 4; i++) {
            const vec2 center(glm::mix(left + 0.06f, right - 0.06f, float(i % 4) / 3), -0.098f - float(i / 4) * 0.086f);
            AddSmallGauge(mesh, truck.shape.style, board, center, units[i], 125 - 27 * float(i % 3));
        }
        const float y = -0.09f - 0.088f * float(rows);
        for (float x : Steps(left + 0.05f, right - 0.05f, 6)) {
            mesh.Panel(Satin, board, Circle({x, y}, 0.011f, 6), 0.004f, 0);
            mesh.Tube(Chrome, {board.at({x, y}), board.Above({x, y + 0.012f}, 0.03f)}, 0.004f, 4);
        }
        if (rows > 1) return;
        AddKnob({left + 0.07f, -0.255f}, 0.03f, Plastic(0xC82418));  // the starter
        AddSwitches({left + 0.15f, -0.255f}, 6);
    }

    // Vents, the light switch and the glove box.
    void AddEnds() {
        const float outer = Half() - 0.14f;
        for (float x : {-outer, outer}) AddVent({x, -0.094f}, {0.14f, 0.06f});
        if (plan.back().x < 0.5f) AddVent({0.48f, -0.094f}, {0.14f, 0.06f});
        AddKnob({0.02f - outer, -0.24f}, 0.024f);
        AddBead(mesh, trim.upper, fascia, Divided(Closed(Corners({0.62f, -0.3f, outer + 0.04f, -0.205f})), 0.1f),
                0.005f, 0.003f);
        AddBead(mesh, Satin, fascia, {{0.76f, -0.23f}, {0.85f, -0.23f}}, 0.018f, 0.012f);
    }

    // The column with its stalks, the pedals, and the gear lever on the hump over the engine.
    void AddControls() {
        const bool flatFloor = truck.AtLeast(Grade::Flagship) && truck.CabOver();
        const float hump = flatFloor ? -0.6f : -0.38f;
        AddCushion(mesh, flatFloor ? trim.seat : trim.upper, At({0, hump - 0.14f, -1}), {0.42f, 0.28f, 0.9f}, 0.06f);
        if (!flatFloor)
            for (float z : {-1.12f, -1.23f})
                mesh.Panel(Dark, Facing({0.04f, hump, z}, {0, 1, 0}), Circle({0, 0}, 0.042f, 8), 0.002f, 0);
        if (cabin != Cabin::Lounge) {
            const vec3 knob(-0.16f, cabin == Cabin::Modern ? -0.26f : -0.12f, -0.96f);
            mesh.Tube(cabin == Cabin::Work ? Moulded : Satin, {{-0.1f, hump - 0.02f, -0.9f}, knob}, 0.01f, 5);
            mesh.Ball(cabin == Cabin::Classic ? trim.inlay : Moulded, knob, {0.026f, 0.036f, 0.026f}, 8);
        }
        mesh.Tube(Moulded, {SteeringHub - SteeringAxis * 0.05f, SteeringHub - SteeringAxis * 0.6f}, 0.05f, 8);
        const vec3 root = SteeringHub - SteeringAxis * 0.09f;
        for (float side : {-1.f, 1.f}) mesh.Tube(Moulded, {root, root + vec3(side * 0.19f, 0.035f, 0.01f)}, 0.009f, 5);
        for (float x : {0.04f, 0.2f})
            mesh.Box(Rubber, {DriverX + x, -0.54f, -0.55f}, {x < 0.1f ? 0.11f : 0.07f, 0.2f, 0.02f}, 0,
                     mat3(Turned(45, {1, 0, 0})));
    }

    const TruckLayout& truck;
    Cabin cabin;
    Upholstery trim;
    Line2 plan;
    Surface fascia;
    Mesh mesh;
};

}  // namespace

Mesh BuildDashboard(const TruckLayout& truck) { return Dashboard(truck).Build(); }

Mesh BuildNavigation(const TruckLayout& truck) {
    Mesh pane;
    const std::optional<LargeScreen> slab = LargeScreenOf(truck.shape.style.cabin);
    if (!slab) return pane;
    // A picture's second number grows downwards.
    const Surface picture{[slab](vec2 uv) {
                              const vec2 place = (uv - 0.5f) * slab->MapSide() * vec2(1, -1);
                              return slab->face.Above(vec2(slab->MapMiddle(), 0) + place, 0.011f);
                          },
                          -1};
    pane.Skin(Shining(0xFFFFFF), picture, {0, 1}, {0, 1});
    return pane;
}

}  // namespace content
