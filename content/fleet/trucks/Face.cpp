#include "content/fleet/trucks/Face.h"

#include "content/fleet/Palette.h"

namespace content {
using namespace palette;
namespace {

// Lays the slats of one grille.
struct Slats {
    // Along a line of (across, up).
    void Add(const Line2& line, float width, float raise) const {
        Line2 placed;
        for (vec2 p : line) placed.push_back(opening.At(p.x, p.y));
        AddBead(mesh, look, face, Divided(placed, 0.3f), width, raise);
    }
    void Level(int count, float share, float raise) const {
        const float step = 1.f / float(count);
        for (float up = step / 2; up < 1; up += step) Add({{-1, up}, {1, up}}, opening.Height() * step * share, raise);
    }
    void Upright(int count, float width, float raise) const {
        const float step = 1.f / float(count);
        for (float across = step - 1; across < 1; across += 2 * step) {
            Line2 line;
            for (vec2 p : opening.edge) line.push_back({across, (p.y - opening.edge[0].y) / opening.Height()});
            Add(line, width, raise);
        }
    }
    void Wings(int count) const {
        const float step = 1.f / float(count);
        for (float up = step * 0.35f; up < 1; up += step)
            Add({{-1, up + step * 0.45f}, {-0.6f, up}, {0.6f, up}, {1, up + step * 0.45f}},
                opening.Height() * step * 0.5f, 0.036f);
    }
    void Studs(int count) const {
        const int rows = std::max(1, int(opening.Height() / 0.105f));
        const float step = 2.f / float(count);
        for (int row = 0; row < rows; row++) {
            const float up = (float(row) + 0.5f) / float(rows);
            for (float across = float(row % 2) * step / 2 - 1; across + step < 1.01f; across += step)
                Add({{across + step * 0.14f, up}, {across + step * 0.86f, up}}, 0.06f, 0.028f);
        }
    }

    Mesh& mesh;
    const Surface& face;
    const Opening& opening;
    Look look;
};

void AddSlats(const Slats& slats, Grille pattern, int count) {
    const float width = slats.opening.At(1, 0.5f).x * 2;
    switch (pattern) {
        case Grille::Bars: return slats.Level(count, 0.52f, 0.036f);
        case Grille::Wings: return slats.Wings(count);
        case Grille::Columns: return slats.Upright(count, width / float(count) * 0.48f, 0.034f);
        case Grille::Blocks: return slats.Studs(count);
        case Grille::Mesh: slats.Level(count, 0.28f, 0.024f); return slats.Upright(int(width * 10), 0.02f, 0.018f);
        case Grille::Closed:
            return Slats{slats.mesh, slats.face, slats.opening, Shining(0xBFD8FF)}.Add({{-1, 0.84f}, {1, 0.84f}},
                                                                                       0.022f, 0.02f);
    }
}

// Corners of a housing and places in it: x from its inner (0) to its outer end (1), y in metres.
struct LampDrawing {
    Line2 housing;
    vec2 first, second;
    Line2 daylight, signal;
};

LampDrawing DrawingOf(HeadLamp style) {
    // clang-format off
    switch (style) {
        case HeadLamp::Slant: return {{{0, 0}, {0.9f, 0.03f}, {1, 0.27f}, {0.08f, 0.16f}}, {0.22f, 0.088f}, {0.52f, 0.11f}, {{0.1f, 0.145f}, {0.93f, 0.24f}}, {{0.76f, 0.07f}, {0.84f, 0.18f}}};
        case HeadLamp::Slim: return {{{-0.05f, 0.08f}, {0.95f, 0.1f}, {1, 0.27f}, {-0.12f, 0.21f}}, {0.16f, 0.15f}, {0.42f, 0.16f}, {{-0.04f, 0.2f}, {0.94f, 0.25f}}, {{0.62f, 0.14f}, {0.9f, 0.15f}}};
        case HeadLamp::Tower: return {{{0.3f, -0.02f}, {0.95f, -0.02f}, {1, 0.32f}, {0.42f, 0.32f}}, {0.58f, 0.065f}, {0.62f, 0.215f}, {{0.36f, 0.01f}, {0.46f, 0.29f}, {0.8f, 0.295f}}, {{0.86f, 0.04f}, {0.9f, 0.26f}}};
        case HeadLamp::Hook: return {{{0, 0.01f}, {0.95f, 0}, {1, 0.31f}, {0.7f, 0.29f}, {0.55f, 0.18f}, {0, 0.17f}}, {0.2f, 0.1f}, {0.48f, 0.1f}, {{0.06f, 0.03f}, {0.88f, 0.025f}, {0.93f, 0.28f}}, {{0.72f, 0.1f}, {0.78f, 0.25f}}};
        default: return {{{0, 0.02f}, {1, 0.02f}, {1, 0.24f}, {0, 0.24f}}, {0.18f, 0.135f}, {0.48f, 0.135f}, {{0.06f, 0.045f}, {0.94f, 0.045f}}, {{0.72f, 0.135f}, {0.92f, 0.135f}}};
    }
    // clang-format on
}

}  // namespace

vec2 Opening::At(float across, float up) const {
    const float y = edge.front().y + Height() * up;
    size_t above = 1;
    while (above + 1 < edge.size() && edge[above].y < y) above++;
    const vec2 low = edge[above - 1], high = edge[above];
    return {across * glm::mix(low.x, high.x, (y - low.y) / (high.y - low.y)), y};
}

Line2 Opening::Outline() const {
    Line2 outline = edge;
    for (size_t i = edge.size(); i-- > 0;) outline.push_back(edge[i] * vec2(-1, 1));
    return Round(outline, 0.05f, 2, 0.3f);
}

void AddGrille(Mesh& mesh, const Surface& face, const Opening& opening, const FaceShape& shape, int count) {
    const bool closed = shape.grille == Grille::Closed;
    mesh.Panel(closed ? GlossBlack : Dark, face, opening.Outline(), 0.008f, 0);
    if (!closed) AddBead(mesh, shape.chrome ? Chrome : Black, face, Closed(opening.Outline()), 0.055f, 0.04f);
    AddSlats({mesh, face, opening, shape.chrome ? Chrome : Metal(0x868B92)}, shape.grille, count);
}

void AddProjector(Mesh& mesh, const Surface& surface, vec2 center, float radius) {
    const mat4 place = OnAxis(surface.at(center), surface.Normal(center));
    const int sides = radius > 0.08f ? 14 : 10;
    mesh.Lathe(WhiteLamp, {{0.036f, 0}, {0.03f, radius * 0.45f}, {0.016f, radius * 0.72f}}, sides, place);
    mesh.Lathe(Chrome, {{0.016f, radius * 0.72f}, {0.028f, radius * 0.88f}, {0, radius * 1.04f}}, sides, place);
}

void AddHeadLamp(Mesh& mesh, const Surface& surface, HeadLamp style, vec2 inner, float width, TruckLamps& lamps) {
    auto place = [&](vec2 p) { return inner + vec2(p.x * width, p.y); };
    auto placed = [&](Line2 line) {
        for (vec2& p : line) p = place(p);
        return line;
    };
    const LampDrawing drawing = DrawingOf(style);
    lamps.head = surface.Above(place(drawing.first), 0.07f);
    lamps.frontSignal = surface.Above(place(Middle(drawing.signal)), 0.05f);
    if (style == HeadLamp::Round) {
        mesh.Panel(Black, surface, Round(placed(drawing.housing), 0.1f, 3, 0.12f), 0.008f, 0.004f);
        for (float x : {0.19f, 0.56f}) AddProjector(mesh, surface, place({x, 0.13f}), 0.095f);
        mesh.Panel(SignalGlass, surface, Circle(place({0.86f, 0.13f}), 0.045f, 10), 0.03f, 0.012f);
        return;
    }
    const Line2 housing = Round(placed(drawing.housing), 0.03f, 1, 0.12f);
    mesh.Panel({Hex(0x30353C), Made::Chrome}, surface, housing, 0.008f, 0);
    AddBead(mesh, GlossBlack, surface, Closed(housing), 0.026f, 0.018f);
    for (vec2 center : {drawing.first, drawing.second})
        AddProjector(mesh, surface, place(center), style == HeadLamp::Slim ? 0.046f : 0.062f);
    AddBead(mesh, Shining(0xF4F8FF), Lift(surface, 0.01f), Divided(placed(drawing.daylight), 0.1f), 0.028f, 0.012f);
    AddBead(mesh, SignalGlass, Lift(surface, 0.008f), Divided(placed(drawing.signal), 0.1f),
            style == HeadLamp::Block ? 0.13f : 0.045f, 0.016f);
}

}  // namespace content
