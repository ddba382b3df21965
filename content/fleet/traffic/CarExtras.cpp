// What tells a taxi from a saloon and a bus from a box.
#include "content/fleet/Palette.h"
#include "content/fleet/Wheels.h"
#include "content/fleet/traffic/CarShape.h"

namespace content {
using namespace palette;
namespace {

const Look Pane{Hex(0x1C2630), Made::Window};

vec3 RoofOf(const CarShape& car) { return {0, car.roof, car.RoofMiddle()}; }
Surface SideOf(float side, float x) { return Facing({side * x, 0, 0}, {side, 0, 0}); }

void AddRails(Mesh& mesh, const CarShape& car) {
    for (float x : {-0.5f, 0.5f}) mesh.Box(Alu, RoofOf(car) + vec3(x, 0.025f, 0), {0.035f, 0.05f, 1.6f}, 0);
    for (float z : {-0.45f, 0.45f}) mesh.Box(Black, RoofOf(car) + vec3(0, 0.06f, z), {1.1f, 0.025f, 0.05f}, 0);
}

void AddBed(Mesh& mesh, const CarShape& car) {
    const float middle = 0.97f - car.length / 2;
    const Line2 bed = Rect({0, middle}, {1.66f, 1.6f}, 0.08f, 1);
    const Surface top = Facing({0, car.waist, 0}, {0, 1, 0});
    mesh.Panel(Dark, top, bed, 0.004f, 0);
    AddBead(mesh, Grey, top, Closed(bed), 0.09f, 0.04f);
    mesh.Box(Wood, {-0.3f, car.waist + 0.1f, middle + 0.2f}, {0.7f, 0.3f, 0.8f}, 0.015f);
    mesh.Lathe(Plastic(0x1D5FAF), {{0.36f, 0}, {0.36f, 0.24f}, {0, 0.24f}}, 10,
               At({0.42f, car.waist, middle - 0.3f}) * Upright);
    const float z = middle + 0.68f, high = car.roof - 0.03f;
    mesh.Tube(Chrome,
              Bend({{-0.8f, car.waist, z}, {-0.66f, high, z}, {0.66f, high, z}, {0.8f, car.waist, z}}, 0.15f, 2),
              0.035f, 5);
}

void AddVanSides(Mesh& mesh, const CarShape& car) {
    for (float side : {-1.f, 1.f}) {
        const Surface wall = Facing({side * (car.half - 0.09f), 1.72f, -0.75f}, {side, 0.045f, 0});
        mesh.Text(Matt(HouseOrange), "FIX & FIT", wall, {0, 0.1f}, 0.3f);
        mesh.Text(Matt(HousePetrol), "heating and plumbing", wall, {0, -0.22f}, 0.12f);
    }
    const Surface back = Facing({0, 0, -car.back.screenFoot - 0.05f}, {0, 0, -1});
    mesh.Box(RedLamp, back.at({0, car.roof - 0.16f}) + vec3(0, 0, 0.09f), {0.3f, 0.04f, 0.08f}, 0);
    for (float x : Steps(-0.5f, 0.5f, 4))
        AddBead(mesh, Paint, Facing(RoofOf(car), {0, 1, 0}), {{x, -1.4f}, {x, 1.3f}}, 0.1f, 0.02f);
}

void AddTaxiSign(Mesh& mesh, const CarShape& car) {
    const vec3 sign = RoofOf(car) + vec3(0, 0.07f, 0);
    mesh.Box(Sign(0xFFF0C0), sign, {0.44f, 0.14f, 0.12f}, 0.03f);
    for (float way : {-1.f, 1.f}) {
        mesh.Text(Dark, "TAXI", Facing(sign + vec3(0, 0, way * 0.06f), {0, 0, way}), {0, 0}, 0.08f);
        for (int square = -8; square < 8; square++)
            mesh.Panel(Dark, SideOf(way, car.half),
                       Rect({float(square) * 0.09f + 0.045f, square % 2 ? 0.68f : 0.59f}, vec2(0.09f), 0), 0.004f, 0);
    }
}

void AddPoliceLights(Mesh& mesh, const CarShape& car) {
    mesh.Box(Black, RoofOf(car) + vec3(0, 0.015f, 0), {1.08f, 0.04f, 0.24f}, 0);
    for (float side : {-1.f, 1.f}) {
        mesh.Box(Sign(side < 0 ? 0x2050F0 : 0xE02020), RoofOf(car) + vec3(side * 0.26f, 0.07f, 0), {0.5f, 0.1f, 0.22f},
                 0.035f);
        mesh.Text(Plastic(0x1746A8), "POLICE", SideOf(side, car.half), {0, 0.56f}, 0.17f);
    }
}

// Two leaves of glass in a black frame, with a rail to hold on to.
void AddBusDoor(Mesh& mesh, const CarShape& car, float z) {
    const Surface side = SideOf(1, car.half + 0.012f);
    mesh.Box(Black, {car.half - 0.07f, 1.6f, z}, {0.16f, 2.42f, 1.24f}, 0);
    for (float leaf : {-0.3f, 0.3f}) {
        const vec4 pane(z + leaf - 0.26f, 0.52f, z + leaf + 0.26f, 2.72f);
        const size_t first = mesh.Mark();
        mesh.Panel({vec3(0), Made::Window}, side, Corners(pane), 0.004f, 0);
        ShadePane(mesh, first, pane, 2.4f);
        mesh.Box(Plastic(0xE8B420), {car.half + 0.03f, 1.35f, z + leaf * 0.32f}, {0.03f, 0.7f, 0.03f}, 0);
    }
}

void AddBusFittings(Mesh& mesh, const CarShape& car) {
    for (float z : {-3.f, 1.5f})
        mesh.Box(White, RoofOf(car) + vec3(0, 0.08f, z), {1.7f, 0.22f, z > 0 ? 2.6f : 1.2f}, 0.08f);
    const Surface front = Facing({0, car.roof - 0.25f, car.front.screenTop + 0.06f}, {0, 0.1f, 1});
    const Surface back = Facing({0, 0, -car.back.screenFoot - 0.05f}, {0, 0, -1});
    const Surface side = SideOf(1, car.half - 0.08f);
    const Look amber = Sign(0xFFB347);
    mesh.Panel(Dark, front, Rect({0, 0}, {1.9f, 0.32f}, 0), 0.006f, 0);
    mesh.Text(amber, "12  CENTRE", front, {0, 0}, 0.21f);
    mesh.Panel(Dark, side, Rect({3.2f, 2.95f}, {1.3f, 0.24f}, 0), 0.02f, 0);
    mesh.Text(amber, "12  CENTRE", side, {3.2f, 2.95f}, 0.14f, 0.03f);
    mesh.Panel(Dark, back, Rect({0, 3.02f}, {0.6f, 0.28f}, 0), 0.02f, 0);
    mesh.Text(amber, "12", back, {0, 3.02f}, 0.2f, 0.03f);
    mesh.Text(Matt(HouseCream), "CITY LINES", back, {0, 1.72f}, 0.17f);
    for (float y : Steps(0.98f, 1.28f, 3)) mesh.Box(Black, {0, y, 0.03f - car.length / 2}, {1.1f, 0.05f, 0.06f}, 0);
    for (float z : {4.68f, -0.4f}) AddBusDoor(mesh, car, z);
}

// What one sees of a lorry below its box, and all that one sees from behind.
void AddFrame(Mesh& mesh, const CarShape& car) {
    const float tail = -car.length / 2, rear = -car.back.axle, lamps = car.LampHeight();
    const size_t first = mesh.Mark();
    mesh.Box(Steel, {-0.42f, 0.86f, -0.9f}, {0.09f, 0.24f, 5.1f}, 0);
    mesh.Sheet(Black, Arc({rear, car.wheel / 2}, 0.52f, 8, 172, 6), -0.74f, -1.1f, 0.02f);
    mesh.Box(Rubber, {-0.92f, 0.42f, rear - 0.6f}, {0.36f, 0.42f, 0.02f}, 0);
    for (float y : {0.52f, 0.78f}) mesh.Box(Alu, {-1.08f, y, -0.5f}, {0.03f, 0.1f, 1.3f}, 0);
    const Surface back = Facing({0, lamps, tail + 0.02f}, {0, 0, -1});
    mesh.Panel(RedLamp, back, Rect({0.84f, 0}, {0.34f, 0.13f}, 0), 0.01f, 0);
    mesh.Panel(SignalGlass, back, Rect({0.58f, 0}, {0.14f, 0.13f}, 0), 0.01f, 0);
    mesh.Panel(ReversingGlass, back, Rect({0.44f, 0}, {0.1f, 0.13f}, 0), 0.01f, 0);
    mesh.Box(Steel, {-0.6f, 0.68f, tail + 0.1f}, {0.08f, 0.4f, 0.08f}, 0);
    mesh.Mirror(first);
    mesh.Box(Alu, {-0.86f, 0.64f, 0.75f}, {0.42f, 0.44f, 0.9f}, 0.08f);
    mesh.Box(Black, {0.86f, 0.66f, 0.75f}, {0.42f, 0.4f, 0.7f}, 0);
    mesh.Box(Steel, {0, 1.08f, -0.95f}, {2.1f, 0.14f, 5}, 0);
    mesh.Tube(Steel, {{-0.8f, car.wheel / 2, rear}, {0.8f, car.wheel / 2, rear}}, 0.09f, 6);
    mesh.Box(Black, {0, lamps, tail + 0.06f}, {2.1f, 0.19f, 0.08f}, 0);
    mesh.Box(Alu, {0, 0.5f, tail + 0.08f}, {2.1f, 0.13f, 0.08f}, 0);
    AddPlate(mesh, car, back, 0);
}

void AddParcelBox(Mesh& mesh, const CarShape& car) {
    constexpr vec3 middle(0, 2.2f, -0.95f), size(2.3f, 2.1f, 5.15f);
    AddFrame(mesh, car);
    const Look petrol = Matt(HousePetrol);
    mesh.Box(White, middle, size, 0.04f);
    mesh.Prism(Paint, {{2.6f, car.roof - 0.02f}, {2.1f, 2.95f}, {1.62f, 3.2f}, {1.62f, car.roof - 0.02f}}, -0.85f,
               0.85f, 0.1f);
    for (float side : {-1.f, 1.f}) {
        const Surface wall = Facing(middle + vec3(side * size.x / 2, 0, 0), {side, 0, 0});
        mesh.Panel(Plastic(HouseOrange), wall, Corners({-2.52f, -0.85f, 2.52f, -0.5f}), 0.004f, 0);
        mesh.Text(petrol, "PARCEL POST", wall, {0, 0.2f}, 0.46f);
        AddBead(mesh, Alu, wall, Closed(Rect({0, 0}, {size.z - 0.1f, size.y - 0.1f}, 0.03f, 1)), 0.08f, 0.02f);
    }
    const Surface back = Facing(middle - vec3(0, 0, size.z / 2), {0, 0, -1});
    AddBead(mesh, Alu, back, Closed(Rect({0, 0}, vec2(size) - 0.12f, 0.03f, 1)), 0.1f, 0.025f);
    for (float y : Steps(-0.75f, 0.75f, 6)) AddBead(mesh, Alu, back, {{-1.05f, y}, {1.05f, y}}, 0.02f, 0.005f);
    mesh.Text(petrol, "PARCEL POST", back, {0, 0.375f}, 0.17f);
}

}  // namespace

void AddCarExtra(Mesh& mesh, const CarShape& car) {
    const float tail = -car.length / 2;
    switch (car.extra) {
        case CarExtra::Sunroof:
            return mesh.Panel(Pane, Facing(RoofOf(car), {0, 1, 0}), Rect({0, 0.08f}, {0.75f, 0.42f}, 0.05f, 1), 0.006f,
                              0);
        case CarExtra::Rails: return AddRails(mesh, car);
        case CarExtra::Spoiler:
            for (float x : {-0.5f, 0.5f})
                mesh.Box(Black, {x, car.waist + 0.03f, tail + 0.3f}, {0.04f, 0.14f, 0.12f}, 0);
            return mesh.Box(Black, {0, car.waist + 0.11f, tail + 0.26f}, {1.5f, 0.035f, 0.24f}, 0.015f);
        case CarExtra::Spare:
            AddRails(mesh, car);
            return mesh.Add(BuildCarWheel(5),
                            At({0, car.waist - 0.12f, tail - 0.06f}, -90) * Scaled(vec3(car.wheel * 0.92f)));
        case CarExtra::Bed: return AddBed(mesh, car);
        case CarExtra::Panelled: return AddVanSides(mesh, car);
        case CarExtra::Taxi: return AddTaxiSign(mesh, car);
        case CarExtra::Police: return AddPoliceLights(mesh, car);
        case CarExtra::Bus: return AddBusFittings(mesh, car);
        case CarExtra::Box: return AddParcelBox(mesh, car);
    }
}

}  // namespace content
