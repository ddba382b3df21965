// The inside of the cab: lining, door cards, seats, bunk and the shelf over the windscreen.
#include "content/fleet/Palette.h"
#include "content/fleet/trucks/Pieces.h"

namespace content {
using namespace palette;
namespace {

constexpr float WallThickness = 0.05f;
constexpr float FloorLevel = -0.64f;  // in the cab's own measure

// Closes the gap between the outer skin and the lining around a window.
void AddReveal(Mesh& mesh, const TruckLayout& truck, vec4 hole, const Look& look) {
    const Surface skin = truck.cab.Outside();
    const Line2 glass = OutlineOf(hole + vec4(0.02f, 0.02f, -0.02f, -0.02f), 0.06f);
    const Line2 lip = Shrink(glass, -0.012f);
    const Line2 wall = Shrink(glass, -0.06f);
    const auto base = uint32_t(mesh.Mark());
    for (size_t i = 0; i < glass.size(); i++) {
        const vec3 inwards = -skin.Normal(glass[i]);
        const vec3 toGlass = glm::normalize(skin.at(glass[i]) - skin.at(wall[i]));
        mesh.Point(skin.Above(glass[i], 0.004f), toGlass, look);
        mesh.Point(skin.Above(lip[i], -WallThickness - 0.012f), glm::normalize(toGlass + inwards), look);
        mesh.Point(skin.Above(wall[i], -WallThickness - 0.004f), inwards, look);
    }
    for (uint32_t i = 0; i < glass.size(); i++)
        for (uint32_t band : {0u, 1u}) {
            const uint32_t here = base + 3 * i + band;
            const uint32_t next = base + 3 * ((i + 1) % uint32_t(glass.size())) + band;
            mesh.Quad(here, next, next + 1, here + 1);
        }
}

// A lining gets its light from the windows, so it darkens towards roof and floor.
void LightLining(Mesh& mesh, const TruckLayout& truck) {
    const float middle = truck.shape.cab.sill + 0.35f;
    for (MeshPoint& vertex : mesh.vertices)
        vertex.light = 0.9f - 0.45f * Smooth(0.3f, 1.3f, std::abs(vertex.position.y - middle));
}

void AddSeat(Mesh& mesh, const Upholstery& trim, vec3 hips) {
    Mesh seat;
    seat.Box(Black, {0, -0.27f, 0.08f}, {0.42f, 0.16f, 0.46f}, 0.03f);
    seat.Box(trim.seat, {0, -0.155f, 0.12f}, {0.36f, 0.12f, 0.52f}, 0.045f);
    const mat3 reclined(Turned(-10, {1, 0, 0}));
    const vec3 foot(0, -0.12f, -0.17f);
    seat.Box(trim.upper, foot + reclined * vec3(0, 0.36f, -0.03f), {0.48f, 0.76f, 0.1f}, 0.045f, reclined);
    for (float y : Steps(0.1f, 0.62f, 4))
        seat.Box(trim.seat, foot + reclined * vec3(0, y, 0.02f), {0.33f, 0.128f, 0.05f}, 0.02f, reclined);
    seat.Box(trim.seat, foot + reclined * vec3(0, 0.84f, -0.03f), {0.27f, 0.2f, 0.1f}, 0.045f, reclined);
    for (float side : {-1.f, 1.f}) {
        seat.Box(trim.upper, {side * 0.215f, -0.135f, 0.12f}, {0.09f, 0.15f, 0.52f}, 0.04f);
        seat.Box(trim.upper, foot + reclined * vec3(side * 0.21f, 0.32f, 0.04f), {0.09f, 0.58f, 0.15f}, 0.04f,
                 reclined);
    }
    seat.Box(trim.upper, {hips.x < 0 ? 0.29f : -0.29f, 0.12f, -0.02f}, {0.06f, 0.05f, 0.36f}, 0.022f);
    mesh.Add(seat, At(hips));
}

void AddBunk(Mesh& mesh, const TruckLayout& truck, const Upholstery& trim) {
    const float from = truck.InCab(DriverHips).z - 0.42f;
    const float to = truck.back + 0.07f;
    if (from - to < 0.35f) return;
    const float depth = std::min(0.85f, from - to);
    const float width = truck.shape.cab.half * 2 - 0.16f;
    const vec3 middle(0, truck.shape.cab.sill - 0.28f, to + depth / 2);
    mesh.Box(trim.lower, middle - vec3(0, 0.22f, 0), {width, 0.3f, depth}, 0.02f);
    mesh.Box(Cloth(0xD8D4C8), middle, {width, 0.15f, depth}, 0.05f);
    mesh.Box(trim.stitch, middle + vec3(0.25f, 0.02f, 0), {width - 0.6f, 0.15f, depth + 0.02f}, 0.05f);
    mesh.Box(Cloth(0xEDEAE0), middle + vec3(0.3f - width / 2, 0.12f, 0), {0.36f, 0.12f, depth * 0.8f}, 0.055f);
}

// Padded walls behind the doors, with curtains tied back and lockers over the bunk.
void AddSleeperWalls(Mesh& mesh, const TruckLayout& truck, const Upholstery& trim) {
    const CabShape& shape = truck.shape.cab;
    const Surface side = truck.cab.Inside(WallThickness);
    const float from = truck.door.z + 0.05f;
    const float to = truck.cab.Back(-0.1f);
    const int pads = std::max(1, int((to - from) / 0.3f));
    const float step = (to - from) / float(pads);
    const size_t first = mesh.Mark();
    for (float u = from; u < to - step / 2; u += step)
        mesh.Panel(trim.lower, side,
                   OutlineOf({u + 0.008f, shape.sill + 0.02f, u + step - 0.008f, shape.top - 0.1f}, 0), 0.02f, 0.03f);
    const Surface back = Facing({0, shape.sill + 0.32f, truck.back + 0.04f}, {0, 0, 1});
    for (float x : {0.17f, 0.51f, 0.85f})
        mesh.Panel(trim.lower, back, Rect({x, 0}, {0.325f, 0.6f}, 0, 0), 0.02f, 0.03f);
    if (to - from > 0.45f) {
        const Surface curtain{[&](vec2 p) {
            const float gathered = 0.45f + 0.55f * Smooth(0, 0.55f, std::abs(p.y - shape.sill - 0.15f));
            return side.at({from + 0.16f, p.y}) + vec3(0.03f + p.x * 0.26f * gathered, 0, 0.022f * std::sin(p.x * 25));
        }};
        mesh.Skin(trim.seat, Reversed(curtain), Steps(0, 1, 16), Steps(shape.sill - 0.2f, shape.top + 0.05f, 5));
        const float top = std::min(shape.top + 0.42f, shape.roof - 0.14f);
        const vec3 locker(-0.5f, (shape.top + top) / 2 - 0.03f, truck.back + 0.22f);
        mesh.Box(trim.lining, locker, {1, top - shape.top + 0.06f, 0.36f}, 0.03f);
        const Surface door = Facing(locker + vec3(0, 0, 0.18f), {0, 0, 1});
        mesh.Panel(trim.lower, door, Rect({0, 0}, {0.88f, top - shape.top - 0.04f}, 0.03f, 2), 0.012f, 0.008f);
        mesh.Panel(Satin, door, Rect({0, 0}, {0.12f, 0.02f}, 0, 0), 0.022f, 0.004f);
    }
    mesh.Mirror(first);
}

// Lockers and the radio over the windscreen.
void AddHeader(Mesh& mesh, const TruckLayout& truck, const Upholstery& trim) {
    const CabShape& shape = truck.shape.cab;
    const float low = shape.top - 0.005f;
    const float high = std::min(shape.top + 0.3f, shape.roof - 0.1f);
    const float face = shape.front - shape.lean - 0.42f - shape.bow * 0.5f;
    const float half = shape.half - 0.14f;
    std::vector<Line3> rings;
    for (float x : Steps(-half, half, 10)) {
        const float cut = Smooth(half - shape.corner - 0.1f, half + 0.1f, std::abs(x)) * shape.corner * 0.7f;
        const float front =
            std::max(face + 0.06f, shape.front - shape.lean - 0.06f - shape.bow * x * x / (half * half) - cut);
        rings.push_back({{x, low, front},
                         {x, low + 0.01f, face + 0.05f},
                         {x, low + 0.02f, face + 0.015f},
                         {x, low + 0.05f, face},
                         {x, high - 0.02f, face - 0.03f},
                         {x, high, face - 0.03f},
                         {x, high, face + 0.03f}});
    }
    mesh.Loft(trim.lining, rings);
    const float middle = (low + high) / 2 + 0.015f;
    const Surface front = Facing({0, middle, face - 0.017f}, {0, -0.03f / (high - low - 0.07f), -1});
    const float height = std::min(0.17f, high - low - 0.09f);
    for (float x : {-0.62f, 0.62f}) {
        mesh.Panel(trim.lower, front, Rect({x, 0}, {0.62f, height}, 0.025f, 2), 0.012f, 0.008f);
        mesh.Panel(Satin, front, Rect({x, -height * 0.25f}, {0.1f, 0.018f}, 0.006f, 1), 0.02f, 0.004f);
    }
    mesh.Panel(Black, front, Rect({0, 0}, {0.42f, std::min(height, 0.08f)}, 0.012f, 2), 0.014f, 0.005f);
    mesh.Text(Sign(0xFFB347), "CH 19", front, {-0.06f, 0}, 0.026f, 0.017f);
    for (float x : {0.09f, 0.15f}) mesh.Panel(Satin, front, Circle({x, 0}, 0.017f, 10), 0.03f, 0.004f);
    for (float x : {-0.1f, 0.1f}) mesh.Box(WhiteLamp, {x, low + 0.003f, face + 0.14f}, {0.1f, 0.012f, 0.06f}, 0.005f);
}

}  // namespace

Upholstery UpholsteryOf(const TruckStyle& style) {
    struct Colors {
        uint32_t upper, lower, lining, seat, stitch;
    };
    constexpr Colors byTrim[] = {{0x4A4B4C, 0x85847F, 0xB0AEA8, 0x5E6269, 0xB8622E},
                                 {0x4A453D, 0xB3A48A, 0xC4BCAA, 0xB8A88C, 0x8A5A2B},
                                 {0x45403B, 0x9A7856, 0xC0B8AC, 0x9A6A44, 0xA08A6A},
                                 {0x424040, 0x74383A, 0xA5A09A, 0x7A262E, 0xD23A32},
                                 {0x45484C, 0x5A687A, 0xAAADB2, 0x35496A, 0x4FA8E0}};
    const Colors& colors = byTrim[int(style.trim)];
    const Look inlay = style.cabin == Cabin::Classic  ? Look{Hex(0x6B3F20), Made::Window}
                       : style.cabin == Cabin::Modern ? Plastic(0x9A9DA2)
                                                      : Plastic(0x24262A);
    return {Cloth(colors.upper), Cloth(colors.lower),  Cloth(colors.lining),
            Cloth(colors.seat),  Cloth(colors.stitch), inlay};
}

Mesh BuildLining(const TruckLayout& truck) {
    const Upholstery trim = UpholsteryOf(truck.shape.style);
    const Shell& cab = truck.cab;
    const Surface inside = cab.Inside(WallThickness);
    const float floor = truck.InCab({0, FloorLevel, 0}).y;
    const float ceiling = std::min(cab.Top() - 0.12f, truck.shape.cab.top + 0.5f);
    const std::vector<float> columns = LinesBetween(cab.Columns(), 0, cab.Back(-0.025f));
    const float sill = truck.shape.cab.sill;
    Mesh mesh;
    mesh.Skin(trim.upper, inside, columns, {truck.floor, sill}, {{truck.door.x, truck.floor, truck.door.z, sill}});
    mesh.Skin(trim.lining, inside, columns, LinesBetween(cab.Rows(), sill, ceiling),
              {{0, sill, truck.door.x, truck.screen.w}, {truck.door.x, sill, truck.door.z, truck.door.w}});
    mesh.Skin(trim.upper, inside, LinesBetween(columns, truck.screen.z, truck.door.x),
              LinesBetween(cab.Rows(), sill, truck.screen.w));
    auto level = [&](float y) { return Surface{[&, y](vec2 p) { return inside.at({p.x, y}) * vec3(p.y, 1, 1); }}; };
    mesh.Skin(trim.lining, Reversed(level(ceiling)), columns, {0, 1});
    mesh.Skin(trim.upper, level(floor), columns, {0, 1});
    const Surface backWall{[&](vec2 p) { return vec3(-p.x * (cab.Cut(p.y).half - 0.04f), p.y, truck.back + 0.04f); }};
    mesh.Skin(trim.lining, backWall, {0, 1}, LinesBetween(cab.Rows(), floor, ceiling + 0.05f));
    const float handle = cab.Corner(0.82f);
    mesh.Tube(Black,
              Bend({inside.at({handle, sill + 0.16f}), inside.Above({handle, sill + 0.18f}, 0.045f),
                    inside.Above({handle, sill + 0.52f}, 0.045f), inside.at({handle, sill + 0.54f})},
                   0.03f, 2),
              0.012f, 6);
    mesh.Mirror();
    AddReveal(mesh, truck, {-truck.screen.z, truck.screen.y, truck.screen.z, truck.screen.w}, trim.upper);
    LightLining(mesh, truck);
    return mesh;
}

Mesh BuildDoorCard(const TruckLayout& truck) {
    const Upholstery trim = UpholsteryOf(truck.shape.style);
    const Surface inside = truck.cab.Inside(WallThickness);
    const vec4 door = truck.door;
    const float sill = truck.window.y;
    const std::vector<float> columns = LinesBetween(truck.cab.Columns(), door.x, door.z);
    Mesh mesh;
    mesh.Skin(trim.upper, inside, columns, LinesBetween(truck.cab.Rows(), door.y, door.w), {truck.window});
    AddReveal(mesh, truck, truck.window, trim.upper);
    mesh.Panel(trim.lower, inside, OutlineOf({door.x + 0.06f, sill - 0.42f, door.z - 0.05f, sill - 0.13f}, 0.06f),
               0.022f, 0.02f);
    mesh.Panel(trim.inlay, inside, OutlineOf({door.x + 0.06f, sill - 0.115f, door.z - 0.05f, sill - 0.07f}, 0.015f),
               0.012f, 0.006f);
    mesh.Panel(Satin, inside, Rect({door.x + 0.42f, sill - 0.18f}, {0.13f, 0.028f}, 0.012f, 2), 0.042f, 0.006f);
    mesh.Panel(Dark, inside, Circle({door.x + 0.28f, sill - 0.52f}, 0.08f, 14), 0.01f, 0.008f);
    const vec3 rest = inside.Above({door.x + 0.7f, sill - 0.27f}, 0.05f);
    mesh.Box(trim.upper, rest, {0.11f, 0.06f, 0.62f}, 0.026f);
    for (float z : {0.17f, 0.23f}) mesh.Box(Satin, rest + vec3(0.01f, 0.03f, z), {0.04f, 0.01f, 0.035f}, 0.004f);
    LightLining(mesh, truck);
    return mesh;
}

Mesh BuildFurniture(const TruckLayout& truck) {
    const Upholstery trim = UpholsteryOf(truck.shape.style);
    Mesh mesh;
    for (float side : {1.f, -1.f}) AddSeat(mesh, trim, truck.InCab(DriverHips * vec3(side, 1, 1)));
    AddBunk(mesh, truck, trim);
    mesh.BakeLight(0.7f, false);

    const size_t first = mesh.Mark();
    AddHeader(mesh, truck, trim);
    AddSleeperWalls(mesh, truck, trim);
    for (float x : {0.04f, 0.2f})
        mesh.Box(Rubber, truck.InCab({DriverX + x, FloorLevel + 0.1f, -0.55f}), {x < 0.1f ? 0.11f : 0.07f, 0.2f, 0.02f},
                 0.008f, mat3(Turned(45, {1, 0, 0})));
    for (MeshPoint& vertex : std::span(mesh.vertices).subspan(first)) vertex.light = 0.72f;
    return mesh;
}

}  // namespace content
