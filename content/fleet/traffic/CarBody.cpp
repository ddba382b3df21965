// The body of a car with its glass, lamps and mouldings.
#include "content/fleet/Palette.h"
#include "content/fleet/traffic/CarShape.h"

namespace content {
using namespace palette;
namespace {

// The lift keeps the coat from lying in the same plane as the shell. Where coats overlap, the
// upper one needs the larger lift.
void Coat(Mesh& mesh, const Shell& shell, const Look& look, const Line2& outline, float lift = 0.003f) {
    mesh.Patch(look, Lift(shell.Outside(), lift), outline, shell.Columns(), shell.Rows());
}

// A pane is left, low, right, high on the shell. The glass goes in black, and ShadePane then
// colours the points added since the mark.
void AddGlass(Mesh& mesh, const Shell& top, vec4 pane) {
    const size_t first = mesh.Mark();
    Coat(mesh, top, {vec3(0), Made::Window}, Corners(pane));
    ShadePane(mesh, first, pane);
}

// Adds the screen and then the side window of one half. The screen starts at 0, the middle of the
// car, because Mirror later supplies the other side; a panelled back starts at 0.06 instead, which
// leaves a post between its two panes.
void AddWindows(Mesh& mesh, const CarShape& car, const Shell& top, bool front) {
    const bool panelled = car.extra == CarExtra::Panelled, bus = car.extra == CarExtra::Bus;
    const float low = car.waist + 0.04f;
    const float high = car.roof - (panelled || bus ? 0.42f : 0.11f);
    if (front)
        AddGlass(mesh, top, {0, low, top.Corner(0.45f), high});
    else
        AddGlass(mesh, top, {panelled ? 0.06f : 0, low + (bus ? 0.55f : 0.08f), top.Corner(0.1f), high});
    if (panelled && !front) return;
    const float from = top.Side(front ? 0.01f : 0.1f);
    const float to = panelled ? top.Side(0.8f) : top.Back();
    AddGlass(mesh, top, {from, low, to, high});
    const Surface glass = Lift(top.Outside(), 0.005f);
    AddBead(mesh, car.face == CarFace::Sleek ? Chrome : Black, glass, {{from, low}, {to - 0.005f, low}}, 0.03f, 0.01f);
    // Pillars are set from the joint toward the car's end and stop 0.5 short of the window's edge,
    // so that no sliver of glass is left there.
    for (float pillar = top.Back(-0.04f); pillar > from + 0.5f && !panelled; pillar -= bus ? 1.4f : 0.85f)
        AddBead(mesh, Black, glass, {{pillar, low}, {pillar, high}}, 0.07f, 0.006f);
}

void AddHeadLamps(Mesh& mesh, const CarShape& car, const Shell& body) {
    const Surface skin = body.Outside();
    const float y = car.LampHeight(), inner = body.Across() - 0.16f, outer = body.Corner(0.55f);
    // Faces are compared by rank here and in the functions below, so the order of the CarFace
    // values matters.
    const bool tall = car.face >= CarFace::Friendly;
    const Line2 housing = tall ? Corners({inner, y - 0.1f, outer, y + 0.08f})
                               : Line2{{inner + 0.04f, y - 0.05f},
                                       {outer, y - 0.04f},
                                       {outer + 0.05f, y + 0.1f},
                                       {inner - 0.04f, y + 0.05f}};
    if (car.face == CarFace::Friendly) {
        const Line2 eye = Circle({inner + 0.14f, y}, 0.1f, 10);
        mesh.Panel(WhiteLamp, skin, eye, 0.02f, 0);
        AddBead(mesh, Chrome, skin, Closed(eye), 0.035f, 0.03f);
    } else {
        Coat(mesh, body, GlossBlack, housing);
        for (float u : {inner + 0.11f, inner + 0.25f})
            mesh.Panel(WhiteLamp, skin, Circle({u, y + (tall ? -0.02f : 0.005f)}, tall ? 0.06f : 0.042f, 6), 0.018f, 0);
        // The strip runs just under the housing's top edge, from corner 3 to corner 2, so both
        // forms of housing must list their corners from the inner bottom one around to the inner
        // top one.
        AddBead(mesh, Shining(0xE8F0FF), Lift(skin, 0.008f),
                Divided({housing[3] - vec2(0, 0.012f), housing[2] - vec2(0, 0.012f)}, 0.12f), 0.022f, 0.008f);
    }
    mesh.Panel(SignalGlass, skin, Rect({body.Corner(0.7f), y + 0.02f}, {0.08f, 0.07f}, 0), 0.012f, 0);
}

void AddGrille(Mesh& mesh, const CarShape& car, const Shell& body) {
    const float y = car.LampHeight(), sill = car.Sill(), inner = body.Across() - 0.22f;
    // Zero means no upper grille. The return below then also keeps the bars from dividing by it.
    const float depth = car.face == CarFace::Bold    ? 0.34f
                        : car.face == CarFace::Plain ? 0.24f
                        : car.face == CarFace::Sleek ? 0.15f
                                                     : 0;
    const float mouth = car.face == CarFace::Sporty ? 0.3f : 0.19f;
    Coat(mesh, body, Dark, {{0, sill + 0.05f}, {inner + 0.16f, sill + 0.05f}, {inner, sill + mouth}, {0, sill + mouth}},
         0.008f);
    mesh.Panel(WhiteLamp, body.Outside(), Rect({body.Corner(0.25f), sill + 0.2f}, {0.11f, 0.045f}, 0), 0.016f, 0);
    if (depth == 0) return;
    Coat(mesh, body, Dark, {{0, y - depth}, {inner - 0.1f, y - depth}, {inner, y + 0.06f}, {0, y + 0.06f}}, 0.008f);
    // The bars get shorter downward to follow the slanted edge of the dark field. A plain face,
    // 0.24 deep, has four, at -0.04, 0.045, 0.13 and 0.215 below the lamp's height.
    for (float below = -0.04f; below < depth; below += 0.085f)
        AddBead(mesh, car.face == CarFace::Plain ? Grey : Chrome, Lift(body.Outside(), 0.01f),
                Divided({{0, y - below}, {inner - 0.02f - 0.09f * below / depth, y - below}}, 0.3f), 0.03f, 0.014f);
}

void AddTailLamps(Mesh& mesh, const CarShape& car, const Shell& body) {
    const Surface skin = body.Outside();
    const float y = car.LampHeight(), outer = body.Corner(0.7f), sill = car.Sill();
    const bool upright = car.tail == CarTail::Upright;
    const float inner = upright ? body.Across() - 0.02f : body.Across() - 0.24f;
    const float low = y - (upright ? 0.22f : 0.05f);
    Coat(mesh, body, RedLamp, {{inner + 0.04f, low}, {outer, low - 0.02f}, {outer, y + 0.1f}, {inner, y + 0.1f}},
         0.006f);
    // Runs from the middle into the lamp, so that once mirrored it joins both lamps in one band.
    if (car.tail == CarTail::Bar) Coat(mesh, body, RedLamp, Corners({0, y + 0.045f, inner + 0.02f, y + 0.09f}), 0.006f);
    // This glass and the next lie at 0.01, above the red lamp at 0.006 that they overlap.
    Coat(mesh, body, SignalGlass, Corners({body.Corner(0.2f), y, outer, y + 0.04f}), 0.01f);
    Coat(mesh, body, ReversingGlass, Corners({inner + 0.04f, y, body.Corner(0.15f), y + 0.04f}), 0.01f);
    Coat(mesh, body, Black,
         {{0, sill}, {body.Corner(0.6f), sill}, {body.Corner(0.1f), sill + 0.16f}, {0, sill + 0.16f}}, 0.008f);
    // Half of the lid's outline; its open end is on the middle line, where the mirrored half
    // continues it.
    mesh.Seam(skin, {{0, sill + 0.36f}, {inner - 0.06f, sill + 0.36f}, {inner - 0.03f, car.waist - 0.04f}});
    if (car.face <= CarFace::Sporty)
        mesh.Panel(Chrome, skin, Rect({inner + 0.06f, sill + 0.09f}, {0.14f, 0.05f}, 0), 0.02f, 0);
}

// Wheel arches, sills, door gaps and handles.
void AddSide(Mesh& mesh, const CarShape& car, const Shell& body, const CarEnd& end, float arch) {
    const Surface skin = body.Outside();
    const bool clad = car.face >= CarFace::Bold;
    const float sill = car.Sill();
    AddBead(mesh, clad ? Black : Paint, Facing({0.012f - car.half, 0, 0}, {-1, 0, 0}),
            Arc({-end.axle, car.wheel / 2}, arch + 0.025f, -8, 188, 10), clad ? 0.11f : 0.075f, clad ? 0.05f : 0.036f);
    // Half a cylinder around the axle, a little more than half so that its ends pass below the
    // wheel's centre. p.x runs across the car and p.y is the angle. The lambda holds references,
    // so the surface must not outlive this call.
    const Surface liner{
        [&](vec2 p) { return vec3(p.x, car.wheel / 2 + arch * std::sin(p.y), end.axle + arch * std::cos(p.y)); }};
    mesh.Skin(Dark, liner, {-car.half, 0.16f - car.half}, Steps(-0.3f, Pi + 0.3f, 8));
    const float doorEdge = body.AroundAt(end.axle - arch - 0.08f, 0.6f);
    AddBead(mesh, Black, skin, {{doorEdge - 0.06f, sill + 0.04f}, {body.Back(-0.005f), sill + 0.04f}},
            clad ? 0.2f : 0.08f, 0.025f);
    if (clad) Coat(mesh, body, Grey, Corners({0, sill, body.Side(0.04f), sill + 0.3f}), 0.002f);
    if (car.extra == CarExtra::Bus) return;
    // Front is told by address, so callers must pass the car's own end and not a copy of it.
    const bool front = &end == &car.front, overWheel = car.extra == CarExtra::Box;
    const float gap = front ? body.Back(-0.03f) : doorEdge;
    const vec2 hinge =
        overWheel ? vec2(body.AroundAt(end.axle + 0.5f, 0.6f), car.wheel + 0.1f) : vec2(doorEdge, sill + 0.08f);
    mesh.Seam(skin, {hinge, {hinge.x, car.waist - 0.03f}});
    // Only the front half draws the gap near the joint, which the two doors share.
    if (front) mesh.Seam(skin, {{gap, sill + 0.08f}, {gap, car.waist - 0.03f}});
    // Positions grow from the car's end toward the joint in both halves, so both handles end up
    // 0.08 from the rear edge of their door.
    const float handle = front ? gap - 0.24f : gap + 0.08f;
    AddBead(mesh, clad ? Black : Chrome, skin, {{handle, car.waist - 0.16f}, {handle + 0.16f, car.waist - 0.16f}},
            0.035f, 0.022f);
}

// The walls where the halves meet are never seen, and the light must not break there.
void OpenAtTheJoints(Mesh& mesh, float topJoint) {
    auto atJoint = [=](vec3 p) { return std::abs(p.z) < 1e-3f || std::abs(p.z - topJoint) < 1e-3f; };
    Take(mesh, [&](const MeshPoint& point, vec3 at) { return point.normal.z < -0.5f && atJoint(at); });
    // The normals at the cut are laid flat so that both halves are lit alike there. The z part
    // keeps a hundredth, so that a normal along z does not become zero before normalize.
    for (MeshPoint& point : mesh.vertices)
        if (atJoint(point.position)) point.normal = glm::normalize(point.normal * vec3(1, 1, 0.01f));
}

void AddTop(Mesh& mesh, const CarShape& car, bool front) {
    // Both halves are built facing +z and the back one is turned round later, so its middle is
    // negated: with a roof middle of 0.3 it is cut at -0.3, which the turn brings to 0.3.
    const Shell top = CarTopHalf(car, front ? car.front : car.back, front ? car.RoofMiddle() : -car.RoofMiddle());
    top.Wall(mesh, Paint);
    top.Roof(mesh, car.extra == CarExtra::Bus ? White : Paint);
    // In BuildHalf the body's walls are already in the mesh, so this opens them as well. The glass
    // comes after and keeps its normals.
    OpenAtTheJoints(mesh, top.Cut(top.Top()).back);
    AddWindows(mesh, car, top, front);
}

Mesh BuildHalf(const CarShape& car, bool front) {
    const CarEnd& end = front ? car.front : car.back;
    const Shell body = CarBodyHalf(car, end);
    const float arch = car.wheel / 2 + 0.05f;
    const bool bus = car.extra == CarExtra::Bus;
    Mesh mesh;
    body.ArchedWall(mesh, Paint, {{end.axle, car.wheel / 2, arch}});
    body.Roof(mesh, Paint);
    AddTop(mesh, car, front);
    const float from = car.BodyBack(), to = end.axle + arch + 0.02f;
    mesh.Box(Dark, {0, car.Sill() + arch * 0.6f, (from + to) / 2}, {car.half * 2 - 0.3f, arch * 1.2f, to - from}, 0);
    AddSide(mesh, car, body, end, arch);
    if (front) {
        AddHeadLamps(mesh, car, body);
        AddGrille(mesh, car, body);
        mesh.Box(car.face >= CarFace::Bold ? Black : Paint,
                 {-car.half - 0.01f, car.waist + (bus ? 0.8f : 0.06f), end.screenFoot - (bus ? 0.3f : 0.42f)},
                 {0.2f, car.roof > 2 ? 0.3f : 0.12f, 0.09f}, 0.035f);
    } else {
        AddTailLamps(mesh, car, body);
    }
    if (car.extra == CarExtra::Police || bus)
        Coat(mesh, body, Plastic(bus ? HouseCream : 0x1746A8),
             Corners({body.Side(), car.wheel + 0.13f, body.Back(), car.waist - (bus ? 0.08f : 0.03f)}));
    // What comes before is modelled for one side only. The plate must come after, or its text
    // would appear a second time in mirror writing.
    mesh.Mirror();
    AddPlate(mesh, car, body.Outside(), car.Sill() + 0.26f);
    return mesh;
}

// Behind its cab a lorry has no body.
Mesh BuildRear(const CarShape& car) {
    if (car.extra != CarExtra::Box) return BuildHalf(car, false);
    Mesh cab;
    // The cab still needs the rear part of its top, and has to mirror it here because BuildHalf is
    // not called.
    AddTop(cab, car, false);
    cab.Mirror();
    return cab;
}

}  // namespace

Shell CarBodyHalf(const CarShape& car, const CarEnd& end) {
    const float tip = car.length / 2;
    const float corner = car.length > 6 || car.face == CarFace::Bold ? 0.22f : 0.34f;
    const float ease = 0.06f + end.drop, back = car.BodyBack();
    // Rows go from sill to waist, each with its height, reach, half width, corner and back. The
    // second is the longest and widest: with a length of 4 and no drop, the reaches are 1.9, 2,
    // 1.965 and 1.94.
    return {{{car.Sill(), tip - 0.1f, car.half - 0.05f, corner, back},
             {car.Sill() + 0.2f, tip, car.half, corner, back},
             {car.waist - 0.13f, tip - 0.035f, car.half, corner, back},
             {car.waist, tip - ease, car.half - 0.07f, corner, back}},
            {.bow = car.length > 6 ? 0.06f : 0.13f, .soft = 0.06f, .drop = end.drop}};
}

void ShadePane(Mesh& mesh, size_t first, vec4 pane, float tone) {
    // Blends from dark at the pane's low edge to lighter at its high one, so the two must differ.
    // Points before first are left as they are.
    for (MeshPoint& point : std::span(mesh.vertices).subspan(first))
        point.color = tone * glm::mix(Hex(0x141A21), Hex(0x3C4E60), (point.uv.y - pane.y) / (pane.w - pane.y));
}

void AddPlate(Mesh& mesh, const CarShape& car, const Surface& skin, float height) {
    mesh.Panel(White, skin, Rect({0, height}, {0.46f, 0.1f}, 0), 0.03f, 0);
    // The number comes from the car's measures, so front and back agree: length 4.5 and roof 1.5
    // give 450 + 75, RG 525.
    mesh.Text(Dark, "RG " + std::to_string(int(car.length * 100 + car.roof * 50)), skin, {0, height}, 0.065f, 0.034f);
}

Shell CarTopHalf(const CarShape& car, const CarEnd& end, float middle) {
    const float narrowing = car.roof > 2 ? 0.12f : 0.24f;
    // Starts 0.08 below the waist, inside the body, so that no gap opens between them.
    return {{{car.waist - 0.08f, end.screenFoot + 0.06f, car.half - 0.07f, 0.16f, middle},
             {car.roof - 0.07f, end.screenTop, car.half - narrowing, 0.16f, middle},
             {car.roof, end.screenTop - 0.24f, car.half - narrowing - 0.12f, 0.16f, middle}},
            {.bow = 0.1f, .soft = 0.05f}};
}

Mesh BuildCarBody(const CarShape& car) {
    Mesh body = BuildHalf(car, true);
    body.Add(BuildRear(car), At({0, 0, 0}, 180));
    // Extras go in before the light is baked, so that they are part of it.
    AddCarExtra(body, car);
    body.BakeLight(0.8f);
    TipMetalToTheSky(body);
    return body;
}

}  // namespace content
