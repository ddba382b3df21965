// The outside of the cab: skin, doors, mirrors, livery and what stands on the roof.
#include "content/fleet/Badges.h"
#include "content/fleet/Palette.h"
#include "content/fleet/trucks/Pieces.h"

namespace content {
using namespace palette;
namespace {

// Outlines of second colour on the left half of the cab.
std::vector<Line2> Stripes(const TruckLayout& truck) {
    const CabShape& shape = truck.shape.cab;
    const float front = truck.cab.Side();
    const float back = truck.cab.Back(-0.025f);
    const float behind = truck.door.z + 0.06f;
    const float floor = truck.floor;
    const float sill = shape.sill;
    const float high = shape.roof - 0.2f;
    switch (truck.shape.style.livery) {
        case Livery::None: return {};
        case Livery::Band:
            return {{{front - 0.12f, sill - 0.37f},
                     {back, sill - 0.37f},
                     {back, sill - 0.17f},
                     {front - 0.05f, sill - 0.25f}},
                    {{front - 0.14f, sill - 0.43f},
                     {back, sill - 0.44f},
                     {back, sill - 0.40f},
                     {front - 0.13f, sill - 0.40f}}};
        case Livery::Sweep:
            return {
                {{front + 0.1f, floor}, {front + 0.7f, floor}, {behind + 0.1f, sill - 0.36f}, {behind, sill - 0.2f}},
                {{behind + 0.1f, sill - 0.36f},
                 {back, shape.top - 0.4f},
                 {back, shape.top + 0.2f},
                 {behind, sill - 0.2f}},
                {{front + 0.85f, floor},
                 {front + 0.98f, floor},
                 {behind + 0.18f, sill - 0.44f},
                 {behind + 0.15f, sill - 0.4f}},
                {{behind + 0.18f, sill - 0.44f},
                 {back, shape.top - 0.64f},
                 {back, shape.top - 0.52f},
                 {behind + 0.15f, sill - 0.4f}}};
        case Livery::Skirt:
            return {{{front - 0.1f, floor}, {back, floor}, {back, sill - 0.2f}, {front, floor + 0.22f}},
                    {{front + 0.02f, floor + 0.26f},
                     {back, sill - 0.15f},
                     {back, sill - 0.11f},
                     {front + 0.03f, floor + 0.28f}}};
        case Livery::Roof:
            return {{{front, shape.top + 0.2f}, {back, shape.top + 0.05f}, {back, high}, {front, shape.top + 0.3f}},
                    {{behind + 0.1f, shape.top + 0.02f}, {back, shape.top - 0.14f}, {back, shape.top - 0.04f}}};
        case Livery::Slashes: {
            std::vector<Line2> slashes;
            const float lean = (back - behind) * 0.4f;
            for (float i : {0.f, 1.f, 2.f}) {
                const float u = behind + (back - behind) * 0.21f * i;
                const float width = (back - behind) * (0.15f - 0.045f * i);
                slashes.push_back({{u, floor}, {u + width, floor}, {u + width + lean, high}, {u + lean, high}});
            }
            return slashes;
        }
        case Livery::Racing:
            return {{{front - 0.1f, floor}, {back, floor}, {back, sill - 0.02f}, {front + 0.3f, sill - 0.14f}},
                    {{behind, sill - 0.1f}, {back, sill - 0.1f}, {back, high}, {behind + 0.25f, high}},
                    {{0.08f, shape.top + 0.06f}, {0.4f, shape.top + 0.06f}, {0.4f, shape.roof}, {0.08f, shape.roof}}};
    }
    return {};
}

void AddSkin(Mesh& mesh, const TruckLayout& truck) {
    const std::vector<vec4> holes{truck.screen, truck.door};
    truck.cab.Wall(mesh, Paint, holes);
    truck.cab.Roof(mesh, Paint);
    truck.cab.Floor(mesh, Dark);
    for (const Line2& stripe : Stripes(truck))
        mesh.Patch(Second, truck.cab.Outside(), stripe, truck.cab.Columns(), truck.cab.Rows(), holes);
}

void AddDarkGlass(Mesh& mesh, const TruckLayout& truck, const Line2& corners) {
    mesh.Panel(GlossBlack, truck.cab.Outside(), Round(corners, 0.07f, 3), 0.009f, 0.005f);
}

// What lies on the side behind the door.
void AddFlank(Mesh& mesh, const TruckLayout& truck) {
    const Surface skin = truck.cab.Outside();
    const float from = truck.door.z + 0.03f;
    const float to = truck.cab.Back(-0.09f);
    const vec4 window = truck.window;
    if (to - from < 0.5f) return;
    mesh.Seam(
        skin,
        Joined(OutlineOf({from + 0.08f, truck.floor + 0.07f, std::min(to, from + 0.8f), truck.floor + 0.42f}, 0.04f),
               {{from + 0.08f, truck.floor + 0.11f}}),
        0.007f);
    if (truck.shape.extras.window == SideWindow::Wrapped)
        AddDarkGlass(mesh, truck,
                     {{from, window.y + 0.1f}, {to - 0.16f, window.y + 0.5f}, {to, window.w}, {from, window.w}});
    else if (truck.shape.extras.window == SideWindow::Quarter)
        AddDarkGlass(mesh, truck,
                     {{from + 0.05f, window.y + 0.2f},
                      {from + 0.4f, window.y + 0.2f},
                      {from + 0.4f, window.w},
                      {from + 0.05f, window.w}});
    if (truck.CabOver()) return;
    mesh.Seam(skin, {{from + 0.02f, truck.floor}, {from + 0.02f, truck.shape.cab.top + 0.06f}}, 0.014f);
    mesh.Tube(Chrome,
              Bend({skin.at({from + 0.1f, 1.6f}), skin.Above({from + 0.1f, 1.62f}, 0.06f),
                    skin.Above({from + 0.1f, 2.4f}, 0.06f), skin.at({from + 0.1f, 2.42f})},
                   0.04f, 2),
              0.014f, 6);
    if (to - from < 1) return;
    AddDarkGlass(
        mesh, truck,
        {{to - 0.8f, window.y + 0.28f}, {to - 0.2f, window.y + 0.28f}, {to - 0.2f, window.w}, {to - 0.72f, window.w}});
    const float upper = truck.shape.cab.top + 0.32f;
    if (truck.shape.cab.roof > 3.5f)
        AddDarkGlass(
            mesh, truck,
            {{from - 0.5f, upper}, {from + 0.6f, upper}, {from + 0.6f, upper + 0.26f}, {from - 0.3f, upper + 0.22f}});
}

void AddMirror(Mesh& mesh, const TruckLayout& truck, float side) {
    const bool classic = truck.shape.body == Body::Classic;
    const Look housing = classic ? Chrome : truck.shape.face.darkBumper || truck.shape.face.mask ? Black : Paint;
    const mat4 place = MirrorPlace(truck, side);
    Mesh head;
    head.Box(housing, {0, -0.085f, -0.075f}, {0.25f, 0.71f, 0.12f}, 0.05f);
    head.Box(Black, {0, -0.085f, -0.025f}, {0.255f, 0.72f, 0.045f}, 0.016f);
    mesh.Add(head, place);
    for (float height : {-0.42f, 0.25f}) {
        const vec3 to = Placed(place, {0, height, -0.08f});
        const float clear = to.y + std::copysign(0.06f, height);  // of the glass, as the driver sees it
        const vec3 from = truck.cab.At({-side * truck.cab.Corner(0.85f), clear});
        mesh.Tube(classic ? Chrome : Black, Bend({from, {to.x, clear, to.z}, to}, 0.05f, 2), 0.017f, 6);
    }
}

void AddWindscreenFrame(Mesh& mesh, const TruckLayout& truck) {
    const Surface skin = truck.cab.Outside();
    const vec4 screen = truck.screen;
    mesh.Rim(Black, skin, OutlineOf({-screen.z - 0.03f, screen.y - 0.03f, screen.z + 0.03f, screen.w + 0.03f}, 0.09f),
             0.055f);
    if (!truck.CabOver()) return;
    const size_t first = mesh.Mark();
    const std::vector<float> columns = LinesBetween(truck.cab.Columns(), 0, truck.cab.Corner(0.8f));
    mesh.Skin(Black, Lift(skin, 0.005f), columns, LinesBetween(truck.cab.Rows(), screen.y - 0.17f, screen.y - 0.02f));
    if (truck.shape.face.mask)
        mesh.Patch(GlossBlack, skin,
                   {{0, truck.floor},
                    {truck.cab.Across(), truck.floor},
                    {truck.cab.Corner(0.8f), screen.y - 0.09f},
                    {0, screen.y - 0.09f}},
                   truck.cab.Columns(), truck.cab.Rows());
    if (truck.shape.extras.window == SideWindow::Wrapped)
        mesh.Skin(GlossBlack, Lift(skin, 0.004f), LinesBetween(truck.cab.Columns(), screen.z, truck.door.x),
                  LinesBetween(truck.cab.Rows(), screen.y, screen.w));
    mesh.Mirror(first);
}

void AddVisor(Mesh& mesh, const TruckLayout& truck, TruckLamps& lamps) {
    const Surface skin = truck.cab.Outside();
    const float top = truck.shape.cab.top;
    const float half = truck.cab.Corner(0.7f);
    std::vector<Line3> rings;
    for (float u : Steps(-half, half, 16)) {
        const vec3 root = skin.at({u, top + 0.17f});
        const float reach = 0.2f - 0.13f * Smooth(half * 0.75f, half, std::abs(u));
        const vec3 edge = skin.at({u, top + 0.02f}) + vec3(0, 0, reach);
        rings.push_back({root, glm::mix(root, edge, 0.6f) + vec3(0, 0.025f, 0.02f), edge + vec3(0, 0.012f, 0),
                         edge - vec3(0, 0.006f, 0.01f), root - vec3(0, 0.04f, 0)});
    }
    mesh.Loft(truck.CabOver() ? GlossBlack : Chrome, rings);
    if (!truck.CabOver()) return;
    const vec3 lamp = rings[13][1] + vec3(0, 0.004f, 0.005f);
    for (float side : {-1.f, 1.f}) mesh.Box(WhiteLamp, lamp * vec3(side, 1, 1), {0.11f, 0.028f, 0.04f}, 0.012f);
    lamps.white.push_back(lamp + vec3(0, 0, 0.04f));
}

void AddRoofLamps(Mesh& mesh, const TruckLayout& truck, TruckLamps& lamps) {
    const Surface skin = truck.cab.Outside();
    const float y = truck.shape.cab.top + 0.27f;
    Line3 bar{skin.at({-1.02f, y})};
    for (float u : Steps(-0.95f, 0.95f, 6)) bar.push_back(skin.at({u, y}) + vec3(0, 0, 0.13f));
    bar.push_back(skin.at({1.02f, y}));
    mesh.Tube(Chrome, bar, 0.022f, 8);
    for (float u : {-0.75f, -0.25f, 0.25f, 0.75f}) {
        const vec3 place = skin.at({u, y}) + vec3(0, 0.115f, 0.14f);
        mesh.Lathe(Chrome, {{0.05f, 0.09f}, {0.045f, 0.108f}, {0, 0.103f}, {-0.07f, 0.05f}, {-0.07f, 0}}, 14,
                   At(place) * Forward);
        mesh.Lathe(WhiteLamp, {{0.065f, 0}, {0.045f, 0.092f}}, 14, At(place) * Forward);
        if (u > 0) lamps.white.push_back(place + vec3(0, 0, 0.08f));
    }
}

void AddRoof(Mesh& mesh, const TruckLayout& truck, TruckLamps& lamps) {
    const Surface skin = truck.cab.Outside();
    const CabShape& shape = truck.shape.cab;
    const float markerHeight = truck.HighRoof() ? glm::mix(shape.top, shape.roof, 0.72f) : shape.roof - 0.07f;
    for (float u : truck.CabOver() ? std::vector{-0.8f, 0.8f} : Steps(-0.76f, 0.76f, 4)) {
        mesh.Panel(AmberLamp, skin, Rect({u, markerHeight}, {0.11f, 0.035f}, 0.015f, 2), 0.03f, 0.01f);
        if (u > 0.1f) lamps.orange.push_back(skin.Above({u, markerHeight}, 0.05f));
    }
    if (truck.shape.extras.roofLamps) {
        AddRoofLamps(mesh, truck, lamps);
    } else if (truck.CabOver() && shape.roof > 3.4f) {
        const vec2 middle(0, shape.top + 0.36f);
        const std::string name = ShownMakerName(truck.shape.maker);
        mesh.Panel(GlossBlack, skin, Rect(middle, {1.3f, 0.2f}, 0.05f), 0.014f, 0.01f);
        mesh.Text(Sign(0xFFE9C4), name, skin, middle, FittingHeight(name, 1.1f, 0.105f), 0.02f);
    }
    const float front = truck.cab.Cut(shape.roof).front;
    mesh.Box(GlossBlack, {0, shape.roof, glm::mix(front, truck.back, 0.3f)}, {0.62f, 0.05f, 0.42f}, 0.02f);
    if (!truck.shape.extras.horns) return;
    for (float x : {-0.55f, 0.55f}) {
        const vec3 place(x, shape.roof + 0.085f, front - 0.35f);
        mesh.Lathe(Chrome,
                   {{0.3f, 0},
                    {0.36f, 0.07f},
                    {0.26f, 0.035f},
                    {0, 0.018f},
                    {-0.2f, 0.018f},
                    {-0.2f, 0.045f},
                    {-0.25f, 0.045f},
                    {-0.25f, 0}},
                   12, At(place) * Forward);
        for (float z : {-0.15f, 0.15f})
            mesh.Tube(Chrome, {place + vec3(0, -0.1f, z), place + vec3(0, 0, z)}, 0.012f, 5);
    }
}

void AddBack(Mesh& mesh, const TruckLayout& truck) {
    const Surface wall = Facing({0, 0, truck.back}, {0, 0, -1});
    const float top = truck.shape.cab.roof - 0.35f;
    const float half = truck.shape.cab.half - 0.42f;
    for (float x : Steps(-half, half, 4))
        mesh.Panel(Paint, wall,
                   Round({{x - 0.11f, 1.95f}, {x + 0.11f, 1.95f}, {x + 0.11f, top}, {x - 0.11f, top}}, 0.05f, 2, 9),
                   0.018f, 0.022f);
    mesh.Panel(Black, wall, Rect({0, 1.5f}, {1.1f, 0.6f}, 0.05f, 2), 0.03f, 0.02f);
    for (float x : {-0.62f, 0.62f})
        mesh.Box(ReversingGlass, {x, top + 0.12f, truck.back - 0.02f}, {0.14f, 0.07f, 0.06f}, 0.015f);
    if (!truck.CabOver()) return;
    mesh.Box(Black, {0.98f, (top + 1.1f) / 2, truck.back - 0.11f}, {0.24f, top - 1.1f, 0.2f}, 0.06f);  // air intake
    for (float y : Steps(top - 0.42f, top - 0.14f, 4))
        mesh.Box(Grey, {0.98f, y, truck.back - 0.21f}, {0.14f, 0.03f, 0.01f}, 0);
}

void AddStack(Mesh& mesh, const TruckLayout& truck) {
    const vec3 foot(-truck.shape.cab.half + 0.08f, 0, truck.back - 0.16f);
    const float top = std::max(3.55f, truck.shape.cab.roof - 0.1f);
    mesh.Tube(Chrome,
              Bend({foot + vec3(0.55f, 0.95f, 0), foot + vec3(0, 0.95f, 0), foot + vec3(0, top, 0),
                    foot + vec3(0, top + 0.2f, -0.16f)},
                   0.16f),
              0.07f, 12);
    mesh.Lathe(Alu, {{0.6f, 0.07f}, {0.57f, 0.115f}, {-0.57f, 0.115f}, {-0.6f, 0.07f}}, 14,
               At(foot + vec3(0, 2, 0)) * Upright);
    for (float y : Steps(1.6f, 2.4f, 8)) mesh.Box(Dark, foot + vec3(-0.11f, y, 0), {0.012f, 0.04f, 0.07f}, 0);
}

Mesh BuildLeftDoor(const TruckLayout& truck) {
    const Surface skin = truck.cab.Outside();
    const vec4 door = truck.door;
    const vec4 window = truck.window;
    const std::vector<float> columns = LinesBetween(truck.cab.Columns(), door.x, door.z);
    const std::vector<float> rows = LinesBetween(truck.cab.Rows(), door.y, door.w);
    Mesh mesh;
    mesh.Skin(Paint, skin, columns, rows, {window});
    for (const Line2& stripe : Stripes(truck)) mesh.Patch(Second, skin, stripe, columns, rows, {window});
    mesh.Seam(skin, {{door.x, door.y}, {door.x, door.w}, {door.z, door.w}, {door.z, door.y}});
    mesh.Rim(Black, skin, OutlineOf(window + vec4(-0.03f, -0.03f, 0.03f, 0.03f), 0.08f), 0.05f);
    if (truck.shape.extras.window == SideWindow::Dropped || truck.shape.extras.window == SideWindow::Wrapped)
        AddDarkGlass(mesh, truck,
                     {{window.x - 0.03f, window.y - 0.24f},
                      {window.z + 0.03f, window.y - 0.03f},
                      {window.z + 0.03f, window.y + 0.01f},
                      {window.x - 0.03f, window.y + 0.01f}});
    const vec2 handle(door.z - 0.18f, door.y + 0.3f);
    mesh.Panel(Dark, skin, Rect(handle, {0.22f, 0.1f}, 0.04f, 2), 0.005f, 0);
    mesh.Panel(truck.shape.face.chrome ? Chrome : Grey, skin, Rect(handle + vec2(0, 0.012f), {0.2f, 0.04f}, 0.015f, 2),
               0.03f, 0.01f);
    if (truck.shape.extras.coveredSteps) {
        const Shell& lower = truck.bumper;
        const float to = lower.AroundAt(0.60f, 0.9f);
        mesh.Panel(
            Paint, lower.Outside(),
            Round({{lower.Side(), 0.76f}, {to, 0.76f}, {to + 0.25f, door.y - 0.02f}, {lower.Side(), door.y - 0.02f}},
                  0.03f, 2),
            0.012f, 0.008f);
    }
    return mesh;
}

}  // namespace

Mesh BuildCab(const TruckLayout& truck, TruckLamps& lamps) {
    Mesh mesh;
    AddSkin(mesh, truck);
    AddFlank(mesh, truck);

    if (truck.shape.extras.stacks) AddStack(mesh, truck);
    mesh.Mirror();
    for (float side : {-1.f, 1.f}) AddMirror(mesh, truck, side);
    AddWindscreenFrame(mesh, truck);
    if (truck.shape.extras.visor) AddVisor(mesh, truck, lamps);
    AddRoof(mesh, truck, lamps);
    AddBack(mesh, truck);
    return mesh;
}

Mesh BuildDoor(const TruckLayout& truck, float side) {
    Mesh door;
    door.Add(BuildLeftDoor(truck), Scaled({-side, 1, 1}));
    const vec2 place(-side * (truck.door.x + 0.3f), truck.door.y + 0.12f);
    door.Text(Matt(0x8E949B), truck.shape.model, truck.cab.Outside(), place,
              FittingHeight(truck.shape.model, 0.42f, 0.06f));
    return door;
}

Mesh BuildPane(const TruckLayout& truck, vec4 rectangle, const Look& look, float depth) {
    std::vector<float> columns = truck.cab.Columns();
    for (float u : truck.cab.Columns()) columns.push_back(-u);
    Mesh pane;
    pane.Skin(look, Lift(truck.cab.Outside(), -depth), LinesBetween(columns, rectangle.x, rectangle.z),
              Steps(rectangle.y, rectangle.w, 2));
    const vec2 low(rectangle.x, rectangle.y);
    for (MeshPoint& vertex : pane.vertices) vertex.uv = (vertex.uv - low) / (vec2(rectangle.z, rectangle.w) - low);
    return pane;
}

mat4 MirrorPlace(const TruckLayout& truck, float side) {
    const vec3 post = truck.cab.At({truck.cab.Side(), truck.shape.cab.sill + 0.44f});
    const vec3 middle(side * (truck.shape.cab.half + 0.25f), post.y,
                      std::min(post.z + 0.02f, truck.shape.cab.front - 0.32f));
    // The far one stands further back and turns further in, or the pillar would hide it from the driver.
    return side < 0 ? At(middle, 163) : At(middle - vec3(0, 0, 0.17f), 210);
}

}  // namespace content
