// What lines a cab: walls, floor, ceiling, door cards and the shelf over the windscreen.
#include "content/fleet/Palette.h"
#include "content/fleet/trucks/cabin/Cabin.h"

namespace content {
using namespace palette;
namespace {

constexpr float CardThickness = WallThickness + 0.005f;

// Closes the gap between the outer skin and the lining around a window.
void AddReveal(Mesh& mesh, const TruckLayout& truck, const Line2& hole, const Look& look) {
    const Surface skin = truck.cab.Outside();
    const Line2 glass = Round(Shrink(hole, 0.02f), 0.06f, 3, 0.2f);
    const Line2 lip = Shrink(glass, -0.012f);
    const Line2 wall = Shrink(glass, -0.055f);
    const auto base = uint32_t(mesh.Mark());
    for (size_t i = 0; i < glass.size(); i++) {
        const vec3 inwards = -skin.Normal(glass[i]);
        const vec3 toGlass = glm::normalize(skin.at(glass[i]) - skin.at(wall[i]));
        mesh.Point(skin.Above(glass[i], 0.004f), toGlass, Moulded);
        mesh.Point(skin.Above(lip[i], -CardThickness - 0.016f), glm::normalize(toGlass + inwards), look);
        mesh.Point(skin.Above(wall[i], -WallThickness + 0.012f), inwards, look);
    }
    for (uint32_t i = 0; i < glass.size(); i++)
        for (uint32_t band : {0u, 1u}) {
            const uint32_t here = base + 3 * i + band;
            const uint32_t next = base + 3 * ((i + 1) % uint32_t(glass.size())) + band;
            mesh.Quad(here, next, next + 1, here + 1);
        }
}

// Set in level, since a wall that followed the skin's normals would fold where the roof bends.
Surface WallAt(const TruckLayout& truck, float depth) {
    const Surface skin = truck.cab.Outside();
    return {[=](vec2 p) { return skin.at(p) - glm::normalize(skin.Normal(p) * vec3(1, 0, 1)) * depth; }, -1};
}

float CeilingOf(const TruckLayout& truck) { return std::min(truck.cab.Top() - 0.15f, truck.shape.cab.top + 0.55f); }

// Floor or ceiling of the left half; it reaches a little into the walls.
void AddLevel(Mesh& mesh, const TruckLayout& truck, const Look& look, float y, float up) {
    const Surface edge = WallAt(truck, 0.02f);
    const auto base = uint32_t(mesh.Mark());
    for (float u : LinesBetween(truck.cab.Columns(), 0, truck.cab.Back(-0.025f))) {
        const vec3 p = edge.at({u, y});
        const uint32_t outer = mesh.Point(p, {0, up, 0}, look);
        mesh.Point({0, p.y, p.z}, {0, up, 0}, look);
        if (outer > base) mesh.Quad(outer - 2, outer, outer + 1, outer - 1);
    }
}

void AddWalls(Mesh& mesh, const TruckLayout& truck, const Upholstery& trim) {
    const Shell& cab = truck.cab;
    const Surface inside = WallAt(truck, WallThickness);
    const float sill = truck.shape.cab.sill, ceiling = CeilingOf(truck) + 0.02f;
    const std::vector<float> columns = LinesBetween(cab.Columns(), 0, cab.Back(-0.025f));
    const std::vector<float> rows = LinesBetween(cab.Rows(), truck.floor, ceiling);
    const vec4 door = truck.door;
    mesh.Skin(trim.upper, inside, columns, LinesBetween(rows, truck.floor, sill), {{door.x, door.y, door.z, sill}});
    mesh.Skin(trim.lining, inside, columns, LinesBetween(rows, sill, ceiling),
              {{0, sill, door.x, truck.screen.w}, {door.x, sill, door.z, door.w}});
    mesh.Skin(trim.upper, inside, LinesBetween(columns, truck.screen.z, door.x),
              LinesBetween(rows, sill, truck.screen.w));
    for (const Line2& piece : Without(door, truck.doorCut)) AddFacets(mesh, trim.upper, inside, piece, rows);
    const Surface back{[&](vec2 p) { return vec3(-p.x * (cab.Cut(p.y).half - 0.03f), p.y, truck.back + 0.04f); }};
    mesh.Skin(trim.lining, back, {0, 0.7f, 1}, Steps(truck.floor, ceiling, 4));
    // The riser between the door's sill and a floor that lies higher.
    const vec3 front = inside.Above({door.x, door.y}, 0.008f), rear = inside.Above({door.z, door.y}, 0.008f);
    const vec3 size(0.04f, truck.Carpet() - truck.floor - 0.002f, front.z - rear.z);
    mesh.Box(Moulded, (front + rear + size * vec3(1, 1, 0)) / 2.f, size, 0);
}

void AddPillars(Mesh& mesh, const TruckLayout& truck, const Upholstery& trim) {
    const Surface inside = truck.cab.Inside(WallThickness);
    const float sill = truck.shape.cab.sill, handle = truck.cab.Corner(0.84f), belt = truck.door.z + 0.05f;
    mesh.Tube(truck.AtLeast(Grade::Premium) ? Satin : Moulded,
              Bend({inside.at({handle, sill + 0.16f}), inside.Above({handle, sill + 0.18f}, 0.05f),
                    inside.Above({handle, sill + 0.5f}, 0.05f), inside.at({handle, sill + 0.52f})},
                   0.03f, 2),
              0.011f, 8);
    AddBead(mesh, Moulded, inside, {{belt, sill - 0.45f}, {belt, sill - 0.2f}, {belt, sill}, {belt, sill + 0.52f}},
            0.04f, 0.006f);
    mesh.Panel(trim.upper, inside, Rect({belt, sill + 0.54f}, {0.056f, 0.08f}, 0.02f, 3), 0.016f, 0.008f);
}

void AddSleeperWalls(Mesh& mesh, const TruckLayout& truck, const Upholstery& trim) {
    const CabShape& shape = truck.shape.cab;
    const TruckStyle& style = truck.shape.style;
    const float from = truck.door.z + 0.12f, to = truck.cab.Back(-0.08f);
    const float low = shape.sill + 0.06f, high = shape.top - 0.12f;
    const Surface side = truck.cab.Inside(WallThickness);
    if (to - from > 0.2f) AddPadding(mesh, style, trim.lower, side, {from, low, to, high});
    const Surface back = Facing({0, 0, truck.back + 0.04f}, {0, 0, 1});
    AddPadding(mesh, style, trim.lower, back, {0, low - 0.1f, shape.half - 0.16f, high});
    const vec2 lamp(shape.half - 0.36f, high - 0.12f);
    mesh.Panel(Satin, back, Circle(lamp, 0.055f, 8), 0.05f, 0.012f);
    mesh.Panel(Shining(0xFFE2B0), back, Circle(lamp, 0.036f, 8), 0.053f, 0);
}

void AddCeilingFittings(Mesh& mesh, const TruckLayout& truck, const Upholstery& trim) {
    const float y = CeilingOf(truck);
    const float front = std::min(truck.cab.Cut(y).front - 0.3f, truck.shape.cab.front - truck.shape.cab.lean - 0.6f);
    const Surface ceiling = Facing({0, y, front - 0.26f}, {0, -1, 0});
    const Line2 hatch = Rect({0, 0}, {0.66f, 0.46f}, 0.07f, 2);
    mesh.Panel(trim.lower, ceiling, hatch, 0.004f, 0);
    AddBead(mesh, trim.upper, ceiling, Closed(hatch), 0.05f, 0.025f);
    AddBead(mesh, Satin, ceiling, {{-0.1f, 0.14f}, {0.1f, 0.14f}}, 0.03f, 0.03f);
    for (float x : {-0.42f, 0.42f})  // seams
        AddStroke(mesh, {trim.lining.color * 0.6f, Made::Cloth}, ceiling, {x, 0.3f}, {x, truck.back + 0.3f - front},
                  0.008f, 0.002f);
    for (float x : {-0.56f, 0.56f}) {
        mesh.Panel(trim.upper, ceiling, Rect({x, 0}, {0.12f, 0.26f}, 0.03f, 1), 0.012f, 0.008f);
        mesh.Panel(Shining(0xB8B0A0), ceiling, Rect({x, 0}, {0.08f, 0.2f}, 0), 0.014f, 0);
    }
}

// Where a door card changes its colour.
float WaistOf(const TruckLayout& truck) { return std::min(truck.window.y - 0.07f, truck.shape.cab.sill - 0.14f); }

void AddDoorFittings(Mesh& mesh, const TruckLayout& truck, const Upholstery& trim) {
    const Surface inside = truck.cab.Inside(CardThickness);
    const float from = truck.door.x + 0.06f, to = truck.door.z - 0.06f;
    const float sill = truck.shape.cab.sill;
    const float shorter = truck.shape.side.door == DoorCut::Leaning ? 0.2f : 0;
    const Line2 waist = Divided({{from, WaistOf(truck)}, {to - shorter / 2, WaistOf(truck)}}, 0.2f);
    AddBead(mesh, trim.inlay, inside, waist, 0.05f, 0.016f);
    if (truck.shape.style.cabin == Cabin::Lounge)
        AddBead(mesh, Shining(trim.glow), Lift(inside, 0.014f), waist, 0.007f, 0.005f);
    AddPadding(mesh, truck.shape.style, trim.seat, inside, {from + 0.42f, sill - 0.48f, to - shorter, sill - 0.25f});
    const vec2 lever(from + 0.28f, sill - 0.3f), speaker(from + 0.24f, sill - 0.48f);
    mesh.Panel(Moulded, inside, Rect(lever, {0.17f, 0.07f}, 0.025f, 1), 0.004f, 0);
    AddBead(mesh, Satin, inside, {lever - vec2(0.06f, 0), lever + vec2(0.06f, 0)}, 0.028f, 0.022f);
    mesh.Panel(Moulded, inside, Circle(speaker, 0.08f, 10), 0.006f, 0);
    AddBead(mesh, Satin, inside, Closed(Circle(speaker, 0.08f, 10)), 0.012f, 0.01f);
    const vec3 rest = inside.Above({from + 0.62f - shorter / 2, sill - 0.33f}, 0.05f);
    AddCushion(mesh, trim.upper, At(rest), {0.11f, 0.06f, 0.56f}, 0.028f);
    const Surface top = Facing(rest + vec3(0.012f, 0.03f, 0.18f), {0, 1, 0});
    mesh.Panel(Moulded, top, Rect({0, 0}, {0.06f, 0.13f}, 0), 0.003f, 0);
    for (float z : {-0.03f, 0.03f}) mesh.Panel(Satin, top, Rect({0, z}, {0.04f, 0.035f}, 0), 0.01f, 0.004f);
}

}  // namespace

Mesh BuildLining(const TruckLayout& truck) {
    const Upholstery trim = UpholsteryOf(truck.shape.style);
    Mesh mesh;
    AddWalls(mesh, truck, trim);
    AddLevel(mesh, truck, trim.lining, CeilingOf(truck), -1);
    AddLevel(mesh, truck, Cloth(0x4A4846), truck.Carpet(), 1);
    AddPillars(mesh, truck, trim);
    AddSleeperWalls(mesh, truck, trim);
    mesh.Mirror();
    AddCeilingFittings(mesh, truck, trim);
    AddReveal(mesh, truck, Corners({-truck.screen.z, truck.screen.y, truck.screen.z, truck.screen.w}), trim.upper);
    return mesh;
}

Mesh BuildDoorCard(const TruckLayout& truck) {
    constexpr float Lap = 0.015f;  // hides the gap round the door
    const Upholstery trim = UpholsteryOf(truck.shape.style);
    Mesh mesh;
    const vec4 room = truck.door + vec4(-Lap, 0, Lap, Lap);
    const float waist = WaistOf(truck);
    const auto cover = [&](const Look& look, const Line2& piece) {
        AddFacets(mesh, look, truck.cab.Inside(CardThickness), Overlap(piece, Shrink(truck.doorCut, -Lap)),
                  truck.cab.Rows());
    };
    cover(trim.lower, Corners({room.x, room.y, room.z, waist}));
    for (const Line2& piece : Without({room.x, waist, room.z, room.w}, truck.windowCut)) cover(trim.upper, piece);
    AddReveal(mesh, truck, truck.windowCut, trim.upper);
    AddDoorFittings(mesh, truck, trim);
    return mesh;
}

Mesh BuildHeader(const TruckLayout& truck) {
    const Upholstery trim = UpholsteryOf(truck.shape.style);
    Mesh mesh;
    const CabShape& shape = truck.shape.cab;
    const float low = shape.top - 0.005f;
    const float high = std::min(shape.top + 0.3f, shape.roof - 0.1f);
    const float face = shape.front - shape.lean - 0.42f - shape.bow * 0.5f;
    const float half = shape.half - 0.125f;
    std::vector<Line3> rings;
    for (float x : Steps(-half, half, 8)) {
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
        mesh.Panel(trim.lower, front, Rect({x, 0}, {0.62f, height}, 0.025f, 1), 0.012f, 0.008f);
        mesh.Panel(Satin, front, Rect({x, -height * 0.25f}, {0.1f, 0.018f}, 0), 0.02f, 0.004f);
    }
    mesh.Panel(Moulded, front, Rect({0, 0}, {0.42f, std::min(height, 0.08f)}, 0.012f, 1), 0.014f, 0.005f);
    mesh.Text(Sign(0xFFB347), "CH 19", front, {-0.06f, 0}, 0.026f, 0.017f);
    for (float x : {0.09f, 0.15f}) mesh.Panel(Satin, front, Circle({x, 0}, 0.017f, 8), 0.03f, 0.004f);
    for (float x : {-0.1f, 0.1f}) mesh.Box(WhiteLamp, {x, low + 0.003f, face + 0.14f}, {0.1f, 0.012f, 0.06f}, 0);
    const Surface underside = Facing({0, low + 0.008f, face + 0.14f}, {0, -1, 0});
    for (float x : {-0.56f, 0.56f})
        mesh.Panel(trim.lower, underside, Rect({x, 0}, {0.52f, 0.15f}, 0.04f, 2), 0.016f, 0.01f);
    return mesh;
}

}  // namespace content
