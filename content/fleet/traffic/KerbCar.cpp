// The cars along the kerbs. There are hundreds in a town, so the same shells get only the corners that their outline
// needs, and whatever lies on them is cut along those.
#include "content/fleet/Palette.h"
#include "content/fleet/traffic/CarShape.h"

namespace content {
using namespace palette;
namespace {

const Look Lens{Hex(0xC8D2D8), Made::Chrome};

struct Skin {
    // It runs on straight where the halves of a car meet, so that the light doesn't break there.
    Surface Outside() const {
        return {[shell = shell](vec2 p) {
            const float back = shell.Back(), beyond = std::max(0.f, p.x - back);
            const vec3 last = shell.At({std::min(p.x, back), p.y});
            return beyond > 0 ? last + (last - shell.At({back - 0.1f, p.y})) * (beyond / 0.1f) : last;
        }};
    }
    void Coat(Mesh& mesh, const Look& look, const Line2& outline, float lift = 0.006f) const {
        mesh.Patch(look, Lift(Outside(), lift), outline, columns, rows);
    }
    void Pane(Mesh& mesh, vec4 pane) const {
        const size_t first = mesh.Mark();
        Coat(mesh, {vec3(0), Made::Window}, Corners(pane));
        ShadePane(mesh, first, pane);
    }
    void Lid(Mesh& mesh, const Look& look) const {
        uint32_t before = 0;
        for (float u : columns) {
            const vec3 edge = shell.At({u, shell.Top()});
            const uint32_t outer = mesh.Point(edge, glm::normalize(vec3(edge.x * 0.2f, 1, 0)), look);
            mesh.Point({0, edge.y, edge.z}, {0, 1, 0}, look);
            if (u > 0) mesh.Quad(before, outer, outer + 1, before + 1);
            before = outer;
        }
    }

    Shell shell;
    std::vector<float> columns, rows;
};

// Between the wheel's arch and the door.
float DoorEdge(const CarShape& car, const CarEnd& end, const Shell& shell) {
    return shell.AroundAt(end.axle - car.wheel / 2 - 0.07f, car.wheel / 2);
}

Skin BodySkin(const CarShape& car, const CarEnd& end) {
    const Shell shell = CarBodyHalf(car, end);
    return {shell,
            {0, shell.Across() * 0.6f, shell.Across(), shell.Corner(0.5f), shell.Side(), DoorEdge(car, end, shell),
             shell.Back()},
            {car.Sill(), car.Sill() + 0.2f, car.waist - 0.13f, car.waist}};
}

Skin TopSkin(const CarShape& car, const CarEnd& end, float middle) {
    const Shell shell = CarTopHalf(car, end, middle);
    return {shell,
            {0, shell.Across(), shell.Corner(0.5f), shell.Side(), shell.Back()},
            {shell.Bottom(), car.roof - 0.07f, car.roof}};
}

// Rows below the wheel's arch end at its edge.
void AddWall(Mesh& mesh, const Look& look, const Skin& skin, vec2 hub, float arch) {
    const Shell& shell = skin.shell;
    std::vector<float> columns = skin.columns;
    for (vec2 p : Arc(hub, arch, 0, 180, 6)) columns.push_back(shell.AroundAt(p.x, hub.y));
    std::ranges::sort(columns);
    const auto lowest = [&](float u) {
        const float aside = shell.At({u, hub.y}).z - hub.x, squared = arch * arch - aside * aside;
        return squared > -0.002f && u > shell.Corner(0.5f) ? hub.y + std::sqrt(std::max(0.f, squared)) : 0;
    };
    const Surface outside = skin.Outside();
    const auto point = [&](float u, float row) {
        const vec2 p(u, std::max(row, lowest(u)));
        return mesh.Point(shell.At(p), outside.Normal(p), look, p);
    };
    for (size_t column = 0; column + 1 < columns.size(); column++)
        for (size_t row = 0; row + 1 < skin.rows.size(); row++) {
            const float left = columns[column], right = columns[column + 1], high = skin.rows[row + 1];
            if (right - left < 0.002f || (lowest(left) >= high && lowest(right) >= high)) continue;
            const uint32_t corners[] = {point(left, skin.rows[row]), point(right, skin.rows[row]), point(right, high),
                                        point(left, high)};
            mesh.Quad(corners[0], corners[1], corners[2], corners[3]);
        }
}

void AddPanes(Mesh& mesh, const CarShape& car, const Skin& top, bool front) {
    const Shell& shell = top.shell;
    const bool van = car.extra == CarExtra::Panelled;
    const float low = car.waist + 0.04f, high = car.roof - (van ? 0.42f : 0.11f);
    if (front)
        top.Pane(mesh, {0, low, shell.Corner(0.45f), high});
    else
        top.Pane(mesh, {van ? 0.06f : 0, low + 0.08f, shell.Corner(0.1f), high});
    if (van && !front) return;
    const float from = shell.Side(front ? 0.01f : 0.1f);
    top.Pane(mesh, {from, low, van ? shell.Side(0.8f) : shell.Back(), high});
    for (float pillar = shell.Back(-0.04f); pillar > from + 0.3f && !van; pillar -= 0.85f)
        top.Coat(mesh, Dark, Corners({pillar - 0.035f, low, pillar + 0.035f, high}), 0.009f);
}

void AddFront(Mesh& mesh, const CarShape& car, const Skin& body) {
    const Shell& shell = body.shell;
    const float y = car.LampHeight(), inner = shell.Across() - 0.16f, outer = shell.Corner(0.6f), sill = car.Sill();
    const bool plain = car.face == CarFace::Plain;
    if (car.face == CarFace::Friendly) {
        for (const auto& [look, radius, raise] : {std::tuple(Chrome, 0.12f, 0.02f), {Lens, 0.09f, 0.026f}})
            mesh.Panel(look, shell.Outside(), Circle({inner + 0.14f, y}, radius, 8), raise, 0);
    } else {
        const float low = y - (plain ? 0.11f : 0.06f);
        body.Coat(mesh, GlossBlack,
                  {{inner, low}, {outer, low + 0.01f}, {outer + 0.05f, y + 0.1f}, {inner, y + 0.06f}});
        body.Coat(mesh, Lens, Corners({inner + 0.06f, low + 0.03f, outer - 0.02f, y + 0.04f}), 0.01f);
    }
    const float grille = plain ? 0.24f : car.face == CarFace::Sleek ? 0.15f : 0, edge = inner - 0.06f;
    body.Coat(mesh, Dark, Corners({0, sill + 0.04f, edge + 0.12f, sill + 0.19f}));
    if (grille > 0)
        body.Coat(mesh, Dark, {{0, y - grille}, {edge - 0.06f, y - grille}, {edge, y + 0.06f}, {0, y + 0.06f}});
    for (float below = -0.02f; grille > 0 && below < grille; below += 0.1f)
        body.Coat(mesh, plain ? Grey : Chrome, Corners({0, y - below - 0.014f, edge - 0.04f, y - below + 0.014f}),
                  0.012f);
}

void AddTail(Mesh& mesh, const CarShape& car, const Skin& body) {
    const Shell& shell = body.shell;
    const bool upright = car.tail == CarTail::Upright;
    const float y = car.LampHeight(), outer = shell.Corner(0.7f), sill = car.Sill();
    const float inner = shell.Across() - (upright ? 0.02f : 0.24f), low = y - (upright ? 0.22f : 0.05f);
    body.Coat(mesh, RedLamp, {{inner + 0.04f, low}, {outer, low - 0.02f}, {outer, y + 0.1f}, {inner, y + 0.1f}});
    body.Coat(mesh, SignalGlass, Corners({shell.Corner(0.2f), y, outer, y + 0.04f}), 0.01f);
    body.Coat(mesh, ReversingGlass, Corners({inner + 0.04f, y, shell.Corner(0.15f), y + 0.04f}), 0.01f);
    if (car.tail == CarTail::Bar) body.Coat(mesh, RedLamp, Corners({0, y + 0.045f, inner + 0.02f, y + 0.09f}));
    body.Coat(mesh, Black,
              {{0, sill}, {shell.Corner(0.6f), sill}, {shell.Corner(0.1f), sill + 0.16f}, {0, sill + 0.16f}});
}

void AddDoors(Mesh& mesh, const CarShape& car, const Skin& body, bool front) {
    const CarEnd& end = front ? car.front : car.back;
    const float sill = car.Sill(), door = DoorEdge(car, end, body.shell), back = body.shell.Back();
    body.Coat(mesh, Black, Corners({door, sill, back, sill + 0.07f}), 0.012f);
    const auto gap = [&](float u) { body.Coat(mesh, Dark, Corners({u, sill + 0.08f, u + 0.011f, car.waist - 0.02f})); };
    gap(door);
    if (front) gap(back - 0.03f);
    const float handle = front ? back - 0.27f : door + 0.08f;
    body.Coat(mesh, car.face == CarFace::Plain ? Black : Chrome,
              Corners({handle, car.waist - 0.175f, handle + 0.16f, car.waist - 0.145f}), 0.02f);
}

Mesh KerbHalf(const CarShape& car, bool front) {
    const CarEnd& end = front ? car.front : car.back;
    const Skin body = BodySkin(car, end), top = TopSkin(car, end, front ? car.RoofMiddle() : -car.RoofMiddle());
    const vec2 hub(end.axle, car.wheel / 2);
    const float arch = hub.y + 0.05f;
    Mesh mesh;
    AddWall(mesh, Paint, body, hub, arch);
    body.Lid(mesh, Paint);
    mesh.Skin(Paint, top.Outside(), top.columns, top.rows);
    top.Lid(mesh, Paint);
    const Surface liner{[&](vec2 p) { return vec3(p.x, hub.y + arch * std::sin(p.y), hub.x + arch * std::cos(p.y)); }};
    mesh.Skin(Dark, liner, {-car.half, 0.16f - car.half}, Steps(0, Pi, 6));
    AddPanes(mesh, car, top, front);
    AddDoors(mesh, car, body, front);
    if (car.face == CarFace::Plain)
        body.Coat(mesh, Grey, Corners({0, car.Sill(), body.shell.Side(0.04f), car.Sill() + 0.3f}), 0.002f);
    if (front) {
        AddFront(mesh, car, body);
        mesh.Box(car.face == CarFace::Plain ? Black : Paint,
                 {-car.half - 0.01f, car.waist + 0.06f, end.screenFoot - 0.42f},
                 {0.18f, car.roof > 2 ? 0.3f : 0.11f, 0.08f}, 0);
    } else {
        AddTail(mesh, car, body);
    }
    if (car.extra == CarExtra::Police)
        body.Coat(mesh, Plastic(0x1746A8),
                  Corners({body.shell.Side(), car.wheel + 0.13f, body.shell.Back(), car.waist - 0.03f}), 0.003f);
    mesh.Mirror();
    AddPlate(mesh, car, body.shell.Outside(), car.Sill() + 0.26f);
    return mesh;
}

}  // namespace

Mesh BuildKerbCarBody(const CarShape& car) {
    Mesh mesh = KerbHalf(car, true);
    mesh.Add(KerbHalf(car, false), At({0, 0, 0}, 180));
    mesh.Box(Dark, {0, car.Sill() + 0.24f, 0}, {car.half * 2 - 0.32f, 0.48f, car.length - 0.7f}, 0);
    if (car.extra == CarExtra::Rails || car.extra == CarExtra::Police) AddCarExtra(mesh, car);
    mesh.BakeLight(0.8f);
    TipMetalToTheSky(mesh);
    return mesh;
}

}  // namespace content
