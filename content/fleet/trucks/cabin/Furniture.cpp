// What stands in a cab: seats, bunk, lockers and curtains.
#include "content/fleet/Palette.h"
#include "content/fleet/trucks/cabin/Cabin.h"

namespace content {
using namespace palette;
namespace {

// The driver's, with the hips at the origin.
Mesh Seat(const TruckLayout& truck, const Upholstery& trim) {
    const TruckStyle& style = truck.shape.style;
    const bool bucket = style.cabin == Cabin::Racing;
    const Look& bolster = style.cabin == Cabin::Work || style.cabin == Cabin::Modern ? trim.upper : trim.seat;
    const mat4 back = At({0, -0.12f, -0.19f}) * Turned(-13, {1, 0, 0});
    const mat4 upright = Turned(90, {1, 0, 0});
    Mesh seat;
    seat.Box(Moulded, {0, -0.28f, 0.08f}, {0.42f, 0.16f, 0.44f}, 0);
    AddCushion(seat, bolster, At({0, -0.165f, 0.12f}), {0.46f, 0.11f, 0.54f}, 0.05f);
    AddPadding(seat, style, trim.seat, Facing({0, -0.114f, 0}, {0, 1, 0}), {-0.16f, -0.1f, 0.16f, 0.36f});
    AddCushion(seat, bolster, back * At({0, 0.36f, -0.02f}), {0.48f, 0.76f, 0.12f}, 0.058f);
    Mesh padding;
    AddPadding(padding, style, trim.seat, Facing({0, 0, 0.036f}, {0, 0, 1}), {-0.165f, 0.04f, 0.165f, 0.68f});
    if (bucket)
        for (float x : {-0.08f, 0.08f}) padding.Box(Cloth(0xF2C230), {x, 0.38f, 0.062f}, {0.06f, 0.68f, 0.006f}, 0);
    if (!bucket)
        for (float x : {-0.06f, 0.06f}) padding.Box(Satin, {x, 0.75f, -0.035f}, {0.012f, 0.08f, 0.012f}, 0);
    seat.Add(padding, back);
    AddCushion(seat, trim.seat, back * At({0, bucket ? 0.8f : 0.86f, -0.04f}), {bucket ? 0.36f : 0.26f, 0.18f, 0.11f},
               0.054f);
    for (float side : {-1.f, 1.f}) {
        AddCushion(seat, bolster, At({side * 0.21f, -0.125f, 0.12f}), {0.09f, 0.12f, 0.5f}, 0.044f);
        AddCushion(seat, bolster, back * At({side * 0.21f, 0.32f, 0.04f}, side * 18) * upright,
                   {0.09f, bucket ? 0.24f : 0.15f, 0.56f}, 0.044f);
    }
    if (truck.AtLeast(Grade::Fleet) && !bucket)
        AddCushion(seat, bolster, At({0.29f, 0.1f, -0.02f}), {0.065f, 0.055f, 0.38f}, 0.027f);
    return seat;
}

void AddBunk(Mesh& mesh, const TruckLayout& truck, const Upholstery& trim, float depth) {
    const float width = truck.shape.cab.half * 2 - 0.17f;
    const vec3 middle(0, truck.shape.cab.sill - 0.24f, truck.back + 0.05f + depth / 2);
    mesh.Box(trim.upper, middle - vec3(0, 0.25f, 0), {width, 0.38f, depth}, 0);
    const Surface front = Facing(middle + vec3(0, -0.2f, depth / 2), {0, 0, 1});
    mesh.Panel(trim.lower, front, Rect({0, 0}, {0.5f, 0.2f}, 0.02f, 1), 0.02f, 0.01f);  // the cool box
    AddBead(mesh, Satin, Lift(front, 0.02f), {{-0.1f, 0.05f}, {0.1f, 0.05f}}, 0.025f, 0.016f);
    AddCushion(mesh, Cloth(0xD8D4C8), At(middle, 90), {depth, 0.15f, width}, 0.05f);
    AddCushion(mesh, trim.seat, At(middle + vec3(0.26f, 0.016f, 0), 90), {depth + 0.03f, 0.16f, width - 0.56f}, 0.06f);
    const Surface blanket = Facing(middle + vec3(0, 0.096f, 0), {0, 1, 0});
    for (float x : {-0.34f, -0.26f, 0.7f, 0.78f})
        AddStroke(mesh, trim.stitch, blanket, {x, 0.05f - depth / 2}, {x, depth / 2 - 0.04f}, 0.035f, 0.002f);
    AddCushion(mesh, Cloth(0xEDEAE0), At(middle + vec3(0.26f - width / 2, 0.13f, 0)) * Turned(-14, {0, 0, 1}),
               {0.38f, 0.14f, depth * 0.8f}, 0.068f);
}

// Gathered behind the door and tied at half its height.
void AddCurtain(Mesh& mesh, const TruckLayout& truck, const Upholstery& trim) {
    const CabShape& shape = truck.shape.cab;
    const Surface wall = truck.cab.Inside(WallThickness);
    const float u = truck.door.z + 0.28f;
    const Surface cloth{[&](vec2 p) {
                            const float spread = 0.4f + 0.6f * Smooth(0, 0.45f, std::abs(p.y - shape.sill - 0.16f));
                            const float fold = (0.064f + 0.016f * std::cos(p.x * 4 * Pi)) *
                                               std::sqrt(std::max(0.f, 1.001f - std::pow(p.x, 4.f)));
                            return wall.Above({u + p.x * 0.14f * spread, p.y}, fold);
                        },
                        wall.side};
    const size_t first = mesh.Mark();
    mesh.Skin({trim.seat.color, Made::Cloth}, cloth, Steps(-1, 1, 16),
              {shape.sill - 0.14f, shape.sill + 0.16f, shape.sill + 0.4f, shape.top + 0.04f});
    for (MeshPoint& point : std::span(mesh.vertices).subspan(first))
        point.color *= 0.85f + 0.25f * std::cos(point.uv.x * 4 * Pi);
    mesh.Tube(Satin,
              {wall.Above({u - 0.2f, shape.top + 0.04f}, 0.05f), wall.Above({u + 0.2f, shape.top + 0.04f}, 0.05f)},
              0.018f, 5);
    AddCushion(mesh, trim.stitch, At(wall.Above({u, shape.sill + 0.16f}, 0.04f)), {0.14f, 0.03f, 0.14f}, 0.015f);
}

void AddLocker(Mesh& mesh, const TruckLayout& truck, const Upholstery& trim) {
    const CabShape& shape = truck.shape.cab;
    const float top = std::min(shape.top + 0.56f, shape.roof - 0.12f), bottom = shape.top - 0.06f;
    const float width = truck.cab.Cut(top).half - 0.04f;
    const vec3 middle(-width / 2, (bottom + top) / 2, truck.back + 0.22f);
    mesh.Box(trim.lining, middle, {width, top - bottom, 0.36f}, 0);
    const Surface front = Facing(middle + vec3(0, 0, 0.18f), {0, 0, 1});
    const float half = (top - bottom) / 2 - 0.04f;
    mesh.Panel(truck.AtLeast(Grade::Flagship) ? trim.inlay : trim.lower, front,
               Rect({0, 0}, {width - 0.14f, half * 2}, 0.03f, 1), 0.014f, 0.008f);
    AddBead(mesh, Satin, Lift(front, 0.014f), {{-0.08f, 0.04f - half}, {0.08f, 0.04f - half}}, 0.022f, 0.016f);
}

// A long sleeper has room for a cupboard with a small oven between seat and bunk.
void AddGalley(Mesh& mesh, const TruckLayout& truck, const Upholstery& trim, float from, float to) {
    const CabShape& shape = truck.shape.cab;
    const vec3 top(shape.half - 0.36f, shape.sill + 0.02f, (from + to) / 2);
    mesh.Box(trim.lower, top - vec3(0, 0.34f, 0), {0.5f, 0.66f, from - to}, 0.02f);
    mesh.Box(trim.inlay, top, {0.53f, 0.03f, from - to + 0.03f}, 0);
    const Surface front = Facing(top - vec3(0.25f, 0, 0), {-1, 0, 0});
    for (float y : {-0.1f, -0.32f}) AddBead(mesh, Satin, front, {{-0.08f, y}, {0.08f, y}}, 0.022f, 0.018f);
    mesh.Box(Satin, top + vec3(0.04f, 0.135f, 0), {0.32f, 0.24f, 0.4f}, 0.015f);
    mesh.Panel(GlossBlack, Facing(top + vec3(-0.12f, 0.135f, 0), {-1, 0, 0}), Rect({-0.04f, 0}, {0.26f, 0.17f}, 0),
               0.003f, 0);
}

void AddRollCage(Mesh& mesh, const TruckLayout& truck, const Upholstery& trim) {
    const CabShape& shape = truck.shape.cab;
    const float x = 0.18f - shape.half, y = shape.top + 0.04f, z = truck.back + 0.14f;
    const vec3 corner(x, y, z), foot(x, truck.Carpet(), z);
    mesh.Tube(trim.stitch, Bend({foot, corner, {0, y, z}}, 0.15f, 3), 0.026f, 6);
    mesh.Tube(trim.stitch, {foot * vec3(-1, 1, 1), corner - vec3(0, 0.15f, 0)}, 0.022f, 6);
    const vec3 brow = truck.cab.Outside().Above({truck.cab.Corner(0.8f), shape.top - 0.02f}, -0.11f);
    mesh.Tube(
        trim.stitch,
        Bend({corner, brow, truck.cab.Outside().Above({truck.cab.Corner(0.8f), shape.sill - 0.05f}, -0.1f)}, 0.1f, 3),
        0.022f, 6);
}

}  // namespace

Mesh BuildFurniture(const TruckLayout& truck) {
    const Upholstery trim = UpholsteryOf(truck.shape.style);
    const bool racing = truck.shape.style.cabin == Cabin::Racing;
    const float behindSeats = truck.InCab(DriverHips).z - 0.44f;
    const float room = behindSeats - truck.back - 0.05f;
    const bool sleeps = room > 0.3f && !racing;
    const float bunk = std::min(0.85f, room);
    Mesh mesh;
    mesh.Add(Seat(truck, trim), At(truck.InCab(DriverHips)));
    if (racing) AddRollCage(mesh, truck, trim);
    if (sleeps) AddCurtain(mesh, truck, trim);
    if (sleeps) AddLocker(mesh, truck, trim);
    mesh.Mirror();
    if (sleeps) AddBunk(mesh, truck, trim, bunk);
    if (room - bunk > 0.44f) AddGalley(mesh, truck, trim, behindSeats - 0.02f, truck.back + 0.08f + bunk);
    return mesh;
}

}  // namespace content
