// Machines and road vehicles as loads, and what other loads share with them.
#include "content/fleet/Palette.h"
#include "content/fleet/Wheels.h"
#include "content/fleet/traffic/Cars.h"
#include "content/fleet/trailers/Loads.h"
#include "content/fleet/trailers/TrailerShape.h"
#include "content/fleet/trucks/Truck.h"

namespace content::loads {
using namespace palette;
namespace {

const Look Digger = Lacquer(0xE07A16);

Line2 Rounded(const Line2& corners, float radius) { return Round(corners, radius, 3, 99); }

// A cabin of glass in a frame, from its side view.
void AddCabin(Mesh& mesh, const Look& frame, const Line2& zy, float x0, float x1) {
    // Points of `zy` are (z, y), hence the swapped order wherever they become a vec3. The glass is
    // one body from x0 to x1. Tubes then cover its edges: the outline on both sides, closed by the
    // modulo, and a cross tube at each corner.
    mesh.Prism(Pane, zy, x0, x1, 0.02f);
    for (float x : {x0, x1}) {
        for (size_t i = 0; i < zy.size(); i++) {
            const vec2 next = zy[(i + 1) % zy.size()];
            mesh.Tube(frame, {{x, zy[i].y, zy[i].x}, {x, next.y, next.x}}, 0.045f, 5);
        }
    }
    for (vec2 corner : zy) mesh.Tube(frame, {{x0, corner.y, corner.x}, {x1, corner.y, corner.x}}, 0.045f, 5);
}

// With its lugs it reaches 0.47 + 0.03 = 0.5 from the axle, so it is one unit across. Tractor can
// therefore pass the wanted diameter as the scale: 1.64 for an axle 0.82 high.
Mesh TractorWheel() {
    Mesh wheel;
    wheel.Lathe(Plastic(0xE9E2D0), {{0.06f, 0}, {0.04f, 0.24f}, {0.15f, 0.3f}}, 14);
    wheel.Lathe(Rubber, {{0.15f, 0.3f}, {0.17f, 0.42f}, {0.13f, 0.47f}, {-0.13f, 0.47f}, {-0.17f, 0.42f}, {-0.15f, 0}},
                14);
    for (int lug = 0; lug < 28; lug++) {
        const float side = lug % 2 ? 1.f : -1.f;
        const mat3 turn(Turned(float(lug) * 360 / 28, {1, 0, 0}));
        wheel.Box(Rubber, turn * vec3(side * 0.08f, 0.47f, 0), {0.2f, 0.06f, 0.04f}, 0,
                  turn * mat3(Turned(side * 32, {0, 1, 0})));
    }
    // The hub is modelled towards +x, but AddWheelPair is given a place at negative x, so the
    // wheel is turned to face outwards there.
    wheel.Move(0, At({0, 0, 0}, 180));
    return wheel;
}

// Side outlines are (z, y) with the front towards +z. The chains belong to this mesh, so they move
// along with each tractor that is placed.
Mesh Tractor(const Look& paint) {
    Mesh mesh;
    mesh.Prism(paint, Rounded({{1.95f, 0.95f}, {1.95f, 1.5f}, {0.2f, 1.75f}, {0.2f, 0.95f}}, 0.25f), -0.42f, 0.42f,
               0.1f);
    mesh.Box(Steel, {0, 0.78f, 0.4f}, {0.7f, 0.5f, 3.4f}, 0.05f);
    mesh.Panel(Black, Facing({0, 1.22f, 1.95f}, {0, 0, 1}), Rect({0, 0}, {0.56f, 0.3f}, 0.05f), 0.01f, 0);
    AddCabin(mesh, Black, {{0.35f, 1.1f}, {0.15f, 2.5f}, {-1.1f, 2.5f}, {-1.25f, 1.5f}}, -0.62f, 0.62f);
    mesh.Box(paint, {0, 2.6f, -0.47f}, {1.45f, 0.16f, 1.55f}, 0.07f);
    mesh.Tube(Black, {{0.55f, 1.2f, 0.45f}, {0.55f, 2.7f, 0.45f}}, 0.05f, 8);
    for (float side : {-1.f, 1.f}) {
        // Shares its centre with the rear wheel and clears it by 0.08: a radius of 0.9 against
        // 0.82.
        mesh.Sheet(paint, Arc({-0.85f, 0.82f}, 0.9f, 25, 160, 8), side * 0.62f, side * 1.2f, 0.04f);
        mesh.Box(WhiteLamp, {side * 0.22f, 1.25f, 1.96f}, {0.14f, 0.08f, 0.03f}, 0);
        mesh.Box(RedLamp, {side * 0.9f, 1.42f, -1.56f}, {0.3f, 0.1f, 0.1f}, 0);
        mesh.Tube(Gunmetal, {{side * 0.22f, 0.7f, -1.2f}, {side * 0.36f, 0.55f, -1.95f}}, 0.04f, 4);  // the hitch
    }
    const Mesh wheel = TractorWheel();
    AddWheelPair(mesh, wheel, {-0.92f, 0.82f, -0.85f}, 1.64f);
    AddWheelPair(mesh, wheel, {-0.88f, 0.58f, 1.4f}, 1.16f);
    for (float z : {1.9f, -1.3f}) AddChains(mesh, {-0.3f, 0.7f, z});
    return mesh;
}

// The thick cylinder covers the first 60 percent, counted from `from`. The thin rod runs the whole
// way, so only its last 40 percent shows and the order of the two ends matters.
void AddRam(Mesh& mesh, vec3 from, vec3 to) {
    mesh.Tube(Steel, {from, glm::mix(from, to, 0.6f)}, 0.085f, 8);
    mesh.Tube(Chrome, {from, to}, 0.045f, 8);
}

// Opens towards -z, with its teeth on the ground. What faces the road is its back, with the strips that it wears down.
Mesh Bucket() {
    const Line2 back = Joined({{-0.75f, 0.03f}}, Arc({0, 0.55f}, 0.52f, -90, 110, 7));
    // Lies 0.03 outside the back, so that the strips stand out from the plate.
    const Line2 strip = Arc({0, 0.55f}, 0.55f, -80, 60, 5);
    Mesh bucket;
    bucket.Sheet(Plastic(0x4A4E50), back, -0.6f, 0.6f, 0.04f);
    for (float x : {-0.6f, 0.6f}) bucket.Prism(Plastic(0x3A3D40), back, x - 0.03f, x + 0.03f, 0);
    for (float x : Steps(-0.45f, 0.45f, 3)) bucket.Sheet(Alu, strip, x - 0.05f, x + 0.05f, 0.03f);
    for (float x : {-0.2f, 0.2f})
        bucket.Prism(Plastic(0x3A3D40), {{-0.1f, 1}, {0.45f, 0.85f}, {0.35f, 1.2f}, {0.05f, 1.25f}}, x - 0.03f,
                     x + 0.03f, 0);
    for (float x : Steps(-0.52f, 0.52f, 4))
        bucket.Prism(Alu, {{-0.98f, 0}, {-0.7f, 0}, {-0.7f, 0.1f}}, x - 0.05f, x + 0.05f);
    return bucket;
}

// Between chocks, which all cars' wheels are near enough to.
void AddCar(Mesh& mesh, const char* key, uint32_t paint, vec3 at) {
    Mesh car = BuildParkedCar(key, Hex(paint));
    // The chocks join the car's mesh before it is placed, and so follow it to the upper deck as
    // well.
    for (float side : {-1.f, 1.f})
        for (float end : {-1.f, 1.f})
            car.Prism(Plastic(0xF2C230), {{end * 1.52f, 0}, {end * 1.66f, 0.17f}, {end * 1.8f, 0}}, side * 0.7f,
                      side * 0.96f, 0);
    mesh.Add(car, At(at));
}

}  // namespace

Line3 Section(float z, float halfWidth, float bottom, float top, float boxiness, int points) {
    Line3 ring;
    for (vec2 p : Circle({0, 0}, 1, points)) {
        // The exponent is 2 / boxiness: 2 leaves the circle as it is, while 4 moves a coordinate
        // of 0.71 out to 0.84. The power is taken of the absolute value, as it is undefined for
        // negative bases, and the sign is put back afterwards.
        const vec2 squared = glm::sign(p) * glm::pow(glm::abs(p), vec2(2 / boxiness));
        ring.push_back({squared.x * halfWidth, glm::mix(bottom, top, squared.y * 0.5f + 0.5f), z});
    }
    return ring;
}

void AddTracks(Mesh& mesh, float length, float height, const Look& wheels) {
    // Both ends are half circles, so `length` must be well above `height`. For 4.2 and 0.85 the
    // radius is 0.425 and the centres lie at 1.675 and -1.675.
    const float radius = height / 2;
    const float end = length / 2 - radius;
    // Runs 0.03 inside the outer size, half the thickness of the plates, so that these end at
    // `height`. Each segment of the belt carries one plate, so the spacing of its points sets the
    // length of the plates.
    const Line2 belt =
        Round(Joined(Arc({end, radius}, radius - 0.03f, -90, 90, 6), Arc({-end, radius}, radius - 0.03f, 90, 270, 6)),
              0, 0, 0.22f);
    const size_t first = mesh.Mark();
    mesh.Prism(Dark, belt, 0.78f, 1.16f, 0);
    for (size_t i = 0; i < belt.size(); i++) {
        const vec2 along = belt[(i + 1) % belt.size()] - belt[i];
        const vec2 middle = belt[i] + along / 2.f;
        // Negated because a positive turn about x tips +z downwards, while the angle counts
        // upwards.
        const mat3 turn(Turned(-glm::degrees(std::atan2(along.y, along.x)), {1, 0, 0}));
        mesh.Box(Metal(0x4A4640), {1, middle.y, middle.x}, {0.5f, 0.06f, glm::length(along) * 0.85f}, 0, turn);
    }
    // Wheels are 0.8 of `height` across and at least 0.86 of it apart, as the number of steps is
    // rounded down, so they do not touch. For 4.2 and 0.85 it is 4.58, cut to 4.
    for (float z : Steps(-end, end, int(end * 2 / (height * 0.86f))))
        mesh.Lathe(
            wheels,
            {{0.06f, 0}, {0.03f, radius * 0.3f}, {0.02f, radius * 0.6f}, {0.06f, radius * 0.7f}, {0, radius * 0.8f}},
            10, At({1.16f, radius, z}));
    // Only the track at positive x is built above. Starting at `first` leaves alone what the mesh
    // held before.
    mesh.Mirror(first);
}

void Wreck(Mesh& mesh, vec3 where, float reach) {
    // Goes over the whole mesh, so a machine must be wrecked in a mesh of its own before it joins
    // the load.
    for (MeshPoint& point : mesh.vertices) {
        const vec3 p = point.position;
        // Full harm up to a fifth of `reach`, then falling to none at `reach`. With 2.1, as for
        // the truck, it is full up to 0.42.
        const float harm = 1 - Smooth(0.2f, 1, glm::distance(p, where) / reach);
        // Depends on nothing but the position, so points that coincide move together and the skin
        // does not tear.
        const vec3 crumple(Noise({p.y * 2.3f, p.z * 2.3f}), Noise({p.z * 2.3f + 7, p.x * 2.3f}),
                           Noise({p.x * 2.3f, p.y * 2.3f + 3}));
        // Besides the crumpling, this pushes level from `where` towards the middle. For (-1.1,
        // 1.7, 1.5) the full push is about (0.15, 0, -0.2).
        point.position += (crumple * 0.14f - Normalise(where * vec3(1, 0, 1)) * 0.25f) * harm;
        // Crumpling can also move points down, and none may end below the ground.
        point.position.y = std::max(point.position.y, 0.f);
        point.normal = glm::normalize(point.normal + crumple * harm * 0.6f);
        // The cap of 0.92 lets a little of the old colour through. Hills counts even where harm is
        // 0, so soot can appear beyond `reach`.
        const float soot = std::clamp(harm * 1.1f + Hills({p.z + p.x, p.y * 1.5f}, 3) * 0.9f, 0.f, 0.92f);
        // Soot is used twice: for its tone, from brown to nearly black, and for how much of the
        // old colour it covers.
        point.color = glm::mix(point.color, glm::mix(Hex(0x5A3620), Hex(0x17140F), soot), soot);
        // Holds for painted points at any distance from the damage.
        if (point.made == Made::Paint || point.made == Made::Accent) point.made = Made::Matt;
    }
}

void Tractors(Mesh& mesh) {
    mesh.Add(Tractor(Lacquer(0x1D5FAF)), At({0, 0, 2.2f}));
    mesh.Add(Tractor(Lacquer(0xD8471F)), At({0, 0, -2.5f}));
}

void DamagedTruck(Mesh& mesh) {
    const TruckShape& shape = TruckShapeOf("truck_hyundai_pavise_004");
    // Painted before it is wrecked, because Wreck mixes soot into the colours that the points have
    // by then.
    Mesh truck = Painted(Simplified(BuildTruck(shape).outside, 8000), Hex(0xD8DCE0), Hex(0x1D4F9C));
    // Has to come before Wreck, which moves the points that this test picks by their position.
    Take(truck, [](const MeshPoint&, vec3 at) { return std::abs(at.x) > 1.27f && at.y > 1.5f; });  // its mirrors
    Wreck(truck, {-1.1f, 1.7f, 1.5f}, 2.1f);
    // The scaling is applied first, about an origin on the ground, so the wheels stay on the deck.
    mesh.Add(truck, At({0, 0, 1.7f}) * Scaled(vec3(0.97f)));
    for (float z : {2.9f, -2.5f}) AddChains(mesh, {-0.5f, 0.6f, z});
}

void ExcavatorParts(Mesh& mesh) {
    const Line2 boom = Rounded({{-6, 0.25f}, {-6, 0.7f}, {-2, 2.15f}, {3.2f, 0.65f}, {3.2f, 0.25f}, {-2, 1.15f}}, 0.9f);
    mesh.Prism(Digger, boom, -0.95f, -0.3f, 0.04f);
    AddRam(mesh, {-0.62f, 2.1f, -1.6f}, {-0.62f, 1.15f, 2.4f});
    mesh.Prism(Digger, Rounded({{-5, 0.2f}, {-5.3f, 1.2f}, {-4, 1.1f}, {1.5f, 0.55f}, {1.5f, 0.2f}}, 0.3f), 0.35f, 0.9f,
               0.04f);
    AddRam(mesh, {0.62f, 1.25f, -4}, {0.62f, 0.8f, 0.6f});
    // A pin reaches 0.37 either way from the middle of its arm, and so stands out by about 0.04 on
    // both sides.
    for (vec3 pin : {vec3(-0.62f, 0.5f, -5.72f), vec3(-0.62f, 0.5f, 2.9f), vec3(-0.62f, 1.6f, -2),
                     vec3(0.62f, 0.5f, -4.8f), vec3(0.62f, 0.4f, 1.25f)})
        mesh.Tube(Gunmetal, {pin - vec3(0.37f, 0, 0), pin + vec3(0.37f, 0, 0)}, 0.14f, 8);
    // The lettering follows the slope of the boom, whose edges fall by 1.5 and 0.9 over 5.2, on
    // average 0.23. The two directions are at right angles, as 0.23 - 0.23 = 0.
    mesh.Text(Dark, "DELVER 30",
              Flat({-0.95f, 1.3f, -0.4f}, glm::normalize(vec3(0, 0.23f, -1)), glm::normalize(vec3(0, 1, 0.23f))),
              {0, 0}, 0.26f);
    for (float z : {-5.6f, -4.4f, 1.f, 2.9f}) mesh.Box(Wood, {0, 0.12f, z}, {2.3f, 0.24f, 0.3f});
    for (float z : {-4.6f, 1.f}) AddStrap(mesh, z, 0.95f, 1.25f);
    mesh.Add(Bucket(), At({0, 0, 5.3f}) * Scaled(vec3(1.6f)));
    AddChains(mesh, {-0.95f, 0.9f, 5.4f});
}

void Excavator(Mesh& mesh) {
    // Built facing +z and turned round when it is added, so the end of the arm at 6.3 comes to 1.9
    // - 6.3 = -4.4, towards the rear of the trailer.
    Mesh machine;
    AddTracks(machine, 4.2f, 0.85f, Steel);
    machine.Box(Steel, {0, 0.65f, 0}, {1.6f, 0.6f, 1.8f}, 0.1f);
    machine.Prism(Digger,
                  Rounded({{-2.5f, 1}, {-2.55f, 2}, {-0.3f, 2.05f}, {-0.2f, 1.35f}, {1.2f, 1.35f}, {1.2f, 1}}, 0.14f),
                  -1.22f, 1.22f, 0.09f);
    machine.Box(Steel, {0, 1.4f, -2.45f}, {2.46f, 0.75f, 0.45f}, 0.14f);
    for (float side : {-1.f, 1.f})
        for (float y : Steps(1.4f, 1.8f, 4)) machine.Box(Dark, {side * 1.22f, y, -1.3f}, {0.01f, 0.04f, 1}, 0);
    AddCabin(machine, Black, {{1.25f, 1.35f}, {1.3f, 2}, {0.95f, 2.8f}, {-0.3f, 2.8f}, {-0.3f, 1.35f}}, -1.16f, -0.32f);
    machine.Box(Digger, {-0.74f, 2.85f, 0.3f}, {0.95f, 0.08f, 1.4f}, 0.035f);
    machine.Prism(Digger,
                  Rounded({{0.3f, 1.3f}, {0.1f, 1.7f}, {2.6f, 3.15f}, {6, 2.2f}, {5.9f, 1.85f}, {2.8f, 2.4f}}, 0.7f),
                  -0.15f, 0.35f, 0.04f);
    machine.Prism(Digger, Rounded({{6.3f, 2.55f}, {6.25f, 1.8f}, {4.3f, 0.85f}, {4.15f, 1.1f}, {5.7f, 2.2f}}, 0.15f),
                  -0.08f, 0.28f, 0.03f);
    for (float side : {-1.f, 1.f})
        machine.Text(Dark, "DELVER 30", Facing({side * 1.22f, 1.18f, -0.4f}, {side, 0, 0}), {0, 0}, 0.17f);
    AddRam(machine, {0.1f, 3.08f, 3.2f}, {0.1f, 2.55f, 6.2f});
    // One on each side of the boom, 0.1 outside its faces at -0.15 and 0.35.
    for (float x : {-0.25f, 0.45f}) AddRam(machine, {x, 1.3f, 1.1f}, {x, 2.6f, 2.6f});
    machine.Add(Bucket(), At({0.1f, 0, 4.2f}));
    mesh.Add(machine, At({0, 0, 1.9f}, 180));
    // These go into `mesh` and not into `machine`, so their places are those on the deck, after
    // the turn.
    for (float z : {3.6f, -0.2f}) AddChains(mesh, {-0.7f, 0.6f, z});
}

void ThreeCars(Mesh& mesh) {
    AddCar(mesh, "traffic_coupe", 0xC8201A, {0, 0, 4.4f});
    AddCar(mesh, "traffic_coupe", 0xF2C230, {0, 0, -0.05f});
    AddCar(mesh, "traffic_coupe", 0x17191C, {0, 0, -4.5f});
}

void FiveCars(Mesh& mesh) {
    // Loads are drawn from the deck up, so its own height is taken off that of the upper deck.
    const float upper = UpperDeckHeight - DeckHeight;
    AddCar(mesh, "traffic_saloon", 0xE8E8E4, {0, 0, 3.2f});
    AddCar(mesh, "traffic_saloon", 0x24567A, {0, 0, -3.4f});
    AddCar(mesh, "traffic_coupe", 0xD8471F, {0, upper, 4.5f});
    AddCar(mesh, "traffic_coupe", 0x8E959B, {0, upper, 0});
    AddCar(mesh, "traffic_coupe", 0x1E6B4A, {0, upper, -4.5f});
}

}  // namespace content::loads
