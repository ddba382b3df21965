#include "content/fleet/Palette.h"
#include "content/fleet/Wheels.h"
#include "content/fleet/traffic/Cars.h"
#include "content/fleet/trailers/Loads.h"
#include "content/fleet/trailers/TrailerShape.h"
#include "content/fleet/trucks/Truck.h"

namespace content::loads {
using namespace palette;
namespace {

const Look Pane{Hex(0x263644), Made::Window};
const Look Digger = Lacquer(0xE07A16);

Line2 Rounded(const Line2& corners, float radius) { return Round(corners, radius, 3, 99); }

// A cabin of glass in a frame, from its side view.
void AddCabin(Mesh& mesh, const Look& frame, const Line2& zy, float x0, float x1) {
    mesh.Prism(Pane, zy, x0, x1, 0.02f);
    for (float x : {x0, x1}) {
        for (size_t i = 0; i < zy.size(); i++) {
            const vec2 next = zy[(i + 1) % zy.size()];
            mesh.Tube(frame, {{x, zy[i].y, zy[i].x}, {x, next.y, next.x}}, 0.045f, 5);
        }
    }
    for (vec2 corner : zy) mesh.Tube(frame, {{x0, corner.y, corner.x}, {x1, corner.y, corner.x}}, 0.045f, 5);
}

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
    wheel.Move(0, At({0, 0, 0}, 180));
    return wheel;
}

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

void AddRam(Mesh& mesh, vec3 from, vec3 to) {
    mesh.Tube(Steel, {from, glm::mix(from, to, 0.6f)}, 0.085f, 8);
    mesh.Tube(Chrome, {from, to}, 0.045f, 8);
}

// Opens towards -z, with its teeth on the ground.
Mesh Bucket() {
    const Line2 back = Joined({{-0.75f, 0.03f}}, Arc({0, 0.55f}, 0.52f, -90, 110, 7));
    Mesh bucket;
    bucket.Sheet(Gunmetal, back, -0.6f, 0.6f, 0.04f);
    for (float x : {-0.6f, 0.6f}) bucket.Prism(Gunmetal, back, x - 0.02f, x + 0.02f, 0);
    for (float x : Steps(-0.52f, 0.52f, 4))
        bucket.Prism(Alu, {{-0.98f, 0}, {-0.7f, 0}, {-0.7f, 0.1f}}, x - 0.05f, x + 0.05f);
    return bucket;
}

void AddBogies(Mesh& mesh, float apart) {
    const Line2 wheel{{0.06f, 0}, {0.06f, 0.33f}, {-0.05f, 0.34f}, {-0.05f, 0.38f}, {-0.08f, 0}};
    const size_t first = mesh.Mark();
    mesh.Box(Gunmetal, {0.72f, 0.03f, 0}, {0.08f, 0.06f, 9.2f}, 0);
    for (float middle : {-apart, apart}) {
        for (float z : {middle - 0.65f, middle + 0.65f}) mesh.Lathe(Gunmetal, wheel, 14, At({0.72f, 0.4f, z}));
        mesh.Box(Steel, {0.88f, 0.42f, middle}, {0.1f, 0.2f, 1.7f}, 0.03f);
        mesh.Tube(Plastic(0xB8201A), {{0.9f, 0.5f, middle}, {0.9f, 0.72f, middle}}, 0.11f, 8);
    }
    mesh.Mirror(first);
    mesh.Box(Steel, {0, 0.52f, 0}, {1.5f, 0.4f, apart * 2 - 2.4f}, 0.04f);
    for (float z : {-apart - 0.7f, apart + 0.7f}) AddChains(mesh, {-0.9f, 0.6f, z});
}

struct Railcar {
    float floor, roof;
    float rake;  // how far the nose falls back
    uint32_t color, band;
    float windowLow, windowHigh;
};

// Half of a railway car, with its nose at +z.
Mesh RailcarHalf(const Railcar& car) {
    constexpr float tip = 4.65f;
    const Shell body({{car.floor, tip - 0.15f, 1.16f, 0.6f, 0},
                      {car.floor + 0.35f, tip, 1.22f, 0.6f, 0},
                      {car.windowLow, tip - car.rake * 0.3f, 1.22f, 0.6f, 0},
                      {car.roof - 0.25f, tip - car.rake, 1.14f, 0.6f, 0},
                      {car.roof, tip - car.rake * 1.3f - 0.3f, 0.8f, 0.5f, 0}},
                     {.bow = 0.2f, .soft = 0.14f});
    Mesh mesh;
    body.Wall(mesh, Lacquer(car.color));
    body.Roof(mesh, Plastic(0x8E959B));
    auto coat = [&](const Look& look, float lift, vec4 r) {
        mesh.Patch(look, Lift(body.Outside(), lift), {{r.x, r.y}, {r.z, r.y}, {r.z, r.w}, {r.x, r.w}}, body.Columns(),
                   body.Rows());
    };
    coat(Lacquer(car.band), 0.002f, {0, car.floor + 0.2f, body.Back(), car.windowLow - 0.22f});
    coat(Pane, 0.004f, {0, car.windowLow + 0.05f, body.Corner(0.55f), car.windowHigh});
    for (float u = body.Back(-0.88f); u > body.Side(0.05f); u -= 0.92f)
        mesh.Panel(Pane, body.Outside(), OutlineOf({u, car.windowLow + 0.05f, u + 0.78f, car.windowHigh}, 0.1f), 0.012f,
                   0);
    for (const auto& [u, lamp] : {std::pair(0.52f, WhiteLamp), std::pair(0.76f, RedLamp)}) {
        mesh.Panel(Alu, body.Outside(), Circle({u, car.floor + 0.5f}, 0.11f, 10), 0.025f, 0.01f);
        mesh.Panel(lamp, body.Outside(), Circle({u, car.floor + 0.5f}, 0.08f, 10), 0.032f, 0);
    }
    coat(Grey, 0.006f, {0, car.floor, body.Back(), car.floor + 0.2f});
    const float door = body.Back(-0.88f);
    mesh.Seam(Lift(body.Outside(), 0.004f),
              Closed(Corners({door - 0.06f, car.floor + 0.22f, door + 0.84f, car.windowHigh + 0.08f})), 0.03f);
    body.Floor(mesh, Dark);
    mesh.Mirror();
    mesh.Box(Steel, {0, car.floor + 0.08f, tip - 0.08f}, {0.3f, 0.2f, 0.36f}, 0.03f);  // the coupler
    mesh.Text(White, "7", body.Outside(), {0, car.floor + 0.5f}, 0.26f, 0.016f);
    return mesh;
}

void AddRailcar(Mesh& mesh, const Railcar& car, float tailRake) {
    mesh.Add(RailcarHalf(car));
    Railcar tail = car;
    tail.rake = tailRake;
    mesh.Add(RailcarHalf(tail), At({0, 0, 0}, 180));
    AddBogies(mesh, 2.7f);
}

// Between chocks, which all cars' wheels are near enough to.
void AddCar(Mesh& mesh, const char* key, uint32_t paint, vec3 at) {
    Mesh car = Simplified(BuildParkedCar(key, Hex(paint)), 3000);
    for (float side : {-1.f, 1.f})
        for (float end : {-1.f, 1.f})
            car.Prism(Plastic(0xF2C230), {{end * 1.52f, 0}, {end * 1.66f, 0.17f}, {end * 1.8f, 0}}, side * 0.7f,
                      side * 0.96f, 0);
    mesh.Add(car, At(at));
}

// From the transom to the bow, with its keel line at y = 0.
void AddHull(Mesh& mesh, const Look& look, float length, float depth, float base) {
    std::vector<Line3> hull, deck;
    Line3 rail;
    for (float t : Steps(0, 1, 12)) {
        const float half = 1.24f * (0.88f + 0.12f * Smooth(0, 0.35f, t)) * (1 - std::pow(t, 4.f)) + 0.015f;
        const float sheer = base + depth * (1 + 0.2f * t * t);
        const float keel =
            glm::mix(base + 0.12f * (1 - Smooth(0, 0.3f, t)), sheer - 0.12f, std::pow(Smooth(0.62f, 1, t), 2.f));
        const float z = (t - 0.5f) * length;
        Line3& ring = hull.emplace_back();
        for (float angle : Steps(0, Pi, 10))
            ring.push_back({half * std::copysign(std::pow(std::abs(std::cos(angle)), 0.7f), std::cos(angle)),
                            glm::mix(sheer, keel, std::sin(angle)), z});
        deck.push_back({{-half - 0.02f, sheer - 0.04f, z},
                        {half + 0.02f, sheer - 0.04f, z},
                        {half, sheer + 0.03f, z},
                        {-half, sheer + 0.03f, z}});
        if (t > 0.3f) rail.push_back({half - 0.04f, sheer + 0.42f, z});
    }
    mesh.Loft(look, hull);
    mesh.Loft(Matt(0xB98F5A), deck);
    const size_t first = mesh.Mark();
    mesh.Tube(Chrome, rail, 0.016f, 4);
    for (vec3 post : rail) mesh.Tube(Chrome, {post, post - vec3(0, 0.42f, 0)}, 0.012f, 4);
    for (float z : {-length * 0.3f, length * 0.14f}) {
        mesh.Tube(Steel, {{1.1f, 0, z}, {0.85f, base + depth * 0.45f, z}}, 0.05f, 6);
        mesh.Box(Steel, {0.55f, 0.06f, z}, {1.2f, 0.12f, 0.16f});
    }
    mesh.Mirror(first);
    for (float z : {-length * 0.42f, length * 0.02f}) AddChains(mesh, {-1.1f, base + depth * 0.8f, z});
}

void AddDeckhouse(Mesh& mesh, float base, float height, float front, float back, float half) {
    const Shell house({{base, front, half, half * 0.6f, back},
                       {base + height * 0.85f, front - height * 1.7f, half - 0.12f, half * 0.6f, back + 0.1f},
                       {base + height, front - height * 2.3f, half - 0.25f, half * 0.5f, back - 0.3f}},
                      {.bow = 0.25f, .soft = 0.05f});
    const size_t first = mesh.Mark();
    house.Wall(mesh, Lacquer(0xF0F0EC));
    house.Roof(mesh, Lacquer(0xF0F0EC));
    mesh.Patch(Pane, Lift(house.Outside(), 0.006f),
               {{0, base + height * 0.35f},
                {house.Back(-0.2f), base + height * 0.35f},
                {house.Back(-0.7f), base + height * 0.76f},
                {0, base + height * 0.76f}},
               house.Columns(), house.Rows());
    mesh.Mirror(first);
}

}  // namespace

Line3 Section(float z, float halfWidth, float bottom, float top, float boxiness, int points) {
    Line3 ring;
    for (vec2 p : Circle({0, 0}, 1, points)) {
        const vec2 squared = glm::sign(p) * glm::pow(glm::abs(p), vec2(2 / boxiness));
        ring.push_back({squared.x * halfWidth, glm::mix(bottom, top, squared.y * 0.5f + 0.5f), z});
    }
    return ring;
}

void AddTracks(Mesh& mesh, float length, float height, const Look& wheels) {
    const float radius = height / 2;
    const float end = length / 2 - radius;
    const Line2 belt =
        Round(Joined(Arc({end, radius}, radius - 0.03f, -90, 90, 6), Arc({-end, radius}, radius - 0.03f, 90, 270, 6)),
              0, 0, 0.22f);
    const size_t first = mesh.Mark();
    mesh.Prism(Dark, belt, 0.78f, 1.16f, 0);
    for (size_t i = 0; i < belt.size(); i++) {
        const vec2 along = belt[(i + 1) % belt.size()] - belt[i];
        const vec2 middle = belt[i] + along / 2.f;
        const mat3 turn(Turned(-glm::degrees(std::atan2(along.y, along.x)), {1, 0, 0}));
        mesh.Box(Metal(0x4A4640), {1, middle.y, middle.x}, {0.5f, 0.06f, glm::length(along) * 0.85f}, 0, turn);
    }
    for (float z : Steps(-end, end, int(end * 2 / (height * 0.86f))))
        mesh.Lathe(
            wheels,
            {{0.06f, 0}, {0.03f, radius * 0.3f}, {0.02f, radius * 0.6f}, {0.06f, radius * 0.7f}, {0, radius * 0.8f}},
            10, At({1.16f, radius, z}));
    mesh.Mirror(first);
}

void Wreck(Mesh& mesh, vec3 where, float reach) {
    for (MeshPoint& point : mesh.vertices) {
        const vec3 p = point.position;
        const float harm = 1 - Smooth(0.2f, 1, glm::distance(p, where) / reach);
        const vec3 crumple(Noise({p.y * 2.3f, p.z * 2.3f}), Noise({p.z * 2.3f + 7, p.x * 2.3f}),
                           Noise({p.x * 2.3f, p.y * 2.3f + 3}));
        point.position += (crumple * 0.14f - Normalise(where * vec3(1, 0, 1)) * 0.25f) * harm;
        point.position.y = std::max(point.position.y, 0.f);
        point.normal = glm::normalize(point.normal + crumple * harm * 0.6f);
        const float soot = std::clamp(harm * 1.1f + Hills({p.z + p.x, p.y * 1.5f}, 3) * 0.9f, 0.f, 0.92f);
        point.color = glm::mix(point.color, glm::mix(Hex(0x5A3620), Hex(0x17140F), soot), soot);
        if (point.made == Made::Paint || point.made == Made::Accent) point.made = Made::Matt;
    }
}

void Tractors(Mesh& mesh) {
    mesh.Add(Tractor(Lacquer(0x1D5FAF)), At({0, 0, 2.2f}));
    mesh.Add(Tractor(Lacquer(0xD8471F)), At({0, 0, -2.5f}));
}

void DamagedTruck(Mesh& mesh) {
    const TruckShape& shape = TruckShapeOf("truck_hyundai_pavise_004");
    Mesh truck = Painted(Simplified(BuildTruck(shape).outside, 8000), Hex(0xD8DCE0), Hex(0x1D4F9C));
    Take(truck, [](const MeshPoint&, vec3 at) { return std::abs(at.x) > 1.27f && at.y > 1.5f; });  // its mirrors
    Wreck(truck, {-1.1f, 1.7f, 1.5f}, 2.1f);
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
    for (vec3 pin : {vec3(-0.62f, 0.5f, -5.72f), vec3(-0.62f, 0.5f, 2.9f), vec3(-0.62f, 1.6f, -2),
                     vec3(0.62f, 0.5f, -4.8f), vec3(0.62f, 0.4f, 1.25f)})
        mesh.Tube(Gunmetal, {pin - vec3(0.37f, 0, 0), pin + vec3(0.37f, 0, 0)}, 0.14f, 8);
    mesh.Text(Dark, "DELVER 30",
              Flat({-0.95f, 1.3f, -0.4f}, glm::normalize(vec3(0, 0.23f, -1)), glm::normalize(vec3(0, 1, 0.23f))),
              {0, 0}, 0.26f);
    for (float z : {-5.6f, -4.4f, 1.f, 2.9f}) mesh.Box(Wood, {0, 0.12f, z}, {2.3f, 0.24f, 0.3f});
    for (float z : {-4.6f, 1.f}) AddStrap(mesh, z, 0.95f, 1.25f);
    mesh.Add(Bucket(), At({0, 0, 5.3f}) * Scaled(vec3(1.6f)));
    AddChains(mesh, {-0.95f, 0.9f, 5.4f});
}

void Excavator(Mesh& mesh) {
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
    for (float x : {-0.25f, 0.45f}) AddRam(machine, {x, 1.3f, 1.1f}, {x, 2.6f, 2.6f});
    machine.Add(Bucket(), At({0.1f, 0, 4.2f}));
    mesh.Add(machine, At({0, 0, 1.9f}, 180));
    for (float z : {3.6f, -0.2f}) AddChains(mesh, {-0.7f, 0.6f, z});
}

void Carriage(Mesh& mesh) { AddRailcar(mesh, {0.72f, 3.0f, 1.7f, 0xECECE8, 0x14557A, 1.75f, 2.5f}, 0.05f); }

void Streetcar(Mesh& mesh) {
    AddRailcar(mesh, {0.45f, 2.8f, 0.22f, HouseCream, 0xB3261C, 1.45f, 2.38f}, 0.22f);
    mesh.Box(Grey, {0, 2.86f, -1.6f}, {1.2f, 0.16f, 2}, 0.05f);
    for (float x : {-0.3f, 0.3f}) mesh.Tube(Black, {{x, 2.82f, 0.2f}, {x, 2.98f, 2.2f}, {x, 3.05f, 0.6f}}, 0.02f, 4);
    mesh.Tube(Black, {{-0.7f, 3.05f, 0.6f}, {0.7f, 3.05f, 0.6f}}, 0.03f, 5);
}

void Locomotive(Mesh& mesh) {
    const Look green = Lacquer(0x1E5238);
    const Look red = Plastic(0xB3201A);
    const Look brass{Hex(0xD9A93C), Made::Chrome};
    const mat4 boiler = At({0, 1.85f, 0}) * Forward;
    mesh.Lathe(green, {{2.7f, 0.7f}, {-2, 0.7f}}, 20, boiler);
    mesh.Lathe(Black, {{3.85f, 0}, {3.75f, 0.5f}, {3.65f, 0.72f}, {2.7f, 0.72f}}, 20, boiler);
    for (float z : Steps(-1.6f, 2.7f, 4)) mesh.Lathe(brass, {{z + 0.04f, 0.725f}, {z - 0.04f, 0.725f}}, 20, boiler);
    mesh.Lathe(Black, {{0.6f, 0}, {0.62f, 0.29f}, {0.5f, 0.2f}, {0.1f, 0.2f}, {-0.1f, 0.3f}}, 14,
               At({0, 2.5f, 3.2f}) * Upright);
    for (float z : {1.5f, -0.2f}) mesh.Ball(brass, {0, 2.5f, z}, {0.3f, 0.45f, 0.3f});
    mesh.Box(green, {0, 1.95f, -2.9f}, {2.3f, 1.7f, 1.9f}, 0.04f);
    mesh.Loft(Black, {Section(-4.1f, 1.22f, 2.62f, 3.05f, 2.6f), Section(-1.8f, 1.22f, 2.62f, 3.05f, 2.6f)});
    mesh.Box(green, {0, 1.55f, -4.2f}, {2.2f, 0.9f, 0.8f}, 0.04f);
    mesh.Box(red, {0, 1.08f, -0.2f}, {2.36f, 0.1f, 8.6f});
    mesh.Box(Dark, {0, 0.75f, 0}, {1.2f, 0.7f, 7.8f}, 0);
    for (float z : {4.1f, -4.45f}) mesh.Box(red, {0, 0.82f, z}, {2.3f, 0.42f, 0.1f});
    for (uint32_t lump = 0; lump < 14; lump++)
        mesh.Box(Plastic(0x24262A), {float(lump) * 0.13f - 0.85f, 2.02f, -4.4f + 0.4f * Chance(lump)}, vec3(0.26f), 0,
                 mat3(Turned(float(lump) * 50, glm::normalize(vec3(1, 2, 3)))));
    mesh.Rim(brass, Facing({0, 1.55f, -4.6f}, {0, 0, -1}), Rect({0, 0}, {1.9f, 0.66f}, 0.08f, 2), 0.035f);
    mesh.Text(Matt(0xD9A93C), "1912", Facing({0, 1.55f, -4.6f}, {0, 0, -1}), {0, 0}, 0.3f);
    const size_t first = mesh.Mark();
    mesh.Box(Gunmetal, {0.72f, 0.03f, 0}, {0.08f, 0.06f, 9.2f}, 0);
    for (float z : {-3.3f, -1.6f, -0.3f, 1.f, 3.3f}) {
        const float radius = std::abs(z) < 2 ? 0.6f : 0.38f;
        mesh.Lathe(red,
                   {{0.1f, 0},
                    {0.09f, radius * 0.25f},
                    {0.03f, radius * 0.3f},
                    {0.03f, radius * 0.8f},
                    {0.07f, radius * 0.86f}},
                   16, At({0.72f, radius + 0.06f, z}));
        mesh.Lathe(Alu, {{0.07f, radius * 0.86f}, {0.07f, radius}, {-0.06f, radius}}, 16,
                   At({0.72f, radius + 0.06f, z}));
    }
    mesh.Box(Alu, {0.86f, 0.5f, 0.2f}, {0.04f, 0.1f, 3.8f});
    mesh.Tube(green, {{0.92f, 0.66f, 1.9f}, {0.92f, 0.66f, 2.75f}}, 0.27f, 12);
    mesh.Lathe(Alu, {{0.4f, 0}, {0.38f, 0.18f}, {0.33f, 0.07f}, {0, 0.09f}}, 10, At({0.8f, 0.82f, 4.15f}) * Forward);
    mesh.Panel(Pane, Facing({1.15f, 2.3f, -2.8f}, {1, 0, 0}), Rect({0, 0}, {1.1f, 0.55f}, 0.12f), 0.006f, 0);
    mesh.Panel(Pane, Facing({0.85f, 2.42f, -1.95f}, {0, 0, 1}), Circle({0, 0}, 0.18f, 12), 0.006f, 0);
    mesh.Panel(Pane, Facing({0.62f, 2.42f, -3.85f}, {0, 0, -1}), Circle({0, 0}, 0.2f, 12), 0.006f, 0);
    mesh.Ball(WhiteLamp, {0.7f, 1.3f, 3.95f}, vec3(0.14f), 8);
    mesh.Mirror(first);
    for (float side : {-1.f, 1.f})
        mesh.Text(Matt(0xD9A93C), "1912", Facing({side * 1.15f, 1.6f, -2.9f}, {side, 0, 0}), {0, 0}, 0.3f);
    for (float z : {-3.9f, 3.8f}) AddChains(mesh, {-0.9f, 1, z});
}

void ThreeCars(Mesh& mesh) {
    AddCar(mesh, "traffic_coupe", 0xC8201A, {0, 0, 4.4f});
    AddCar(mesh, "traffic_coupe", 0xF2C230, {0, 0, -0.05f});
    AddCar(mesh, "traffic_coupe", 0x17191C, {0, 0, -4.5f});
}

void FiveCars(Mesh& mesh) {
    const float upper = UpperDeckHeight - DeckHeight;
    AddCar(mesh, "traffic_saloon", 0xE8E8E4, {0, 0, 3.2f});
    AddCar(mesh, "traffic_saloon", 0x24567A, {0, 0, -3.4f});
    AddCar(mesh, "traffic_coupe", 0xD8471F, {0, upper, 4.5f});
    AddCar(mesh, "traffic_coupe", 0x8E959B, {0, upper, 0});
    AddCar(mesh, "traffic_coupe", 0x1E6B4A, {0, upper, -4.5f});
}

void SailingYacht(Mesh& mesh) {
    AddHull(mesh, Lacquer(0x1B3A63), 9.4f, 1.15f, 0.85f);
    mesh.Prism(Plastic(0x8C2A22), {{0.9f, 1}, {0.3f, 0.1f}, {-0.9f, 0.1f}, {-0.8f, 1}}, -0.07f, 0.07f, 0.05f);
    mesh.Prism(Plastic(0x8C2A22), {{-3.9f, 1.1f}, {-4.1f, 0.3f}, {-4.4f, 0.3f}, {-4.45f, 1.1f}}, -0.03f, 0.03f);
    mesh.Text(Matt(HouseCream), "SEA LARK", Facing({0, 1.62f, -4.7f}, {0, 0, -1}), {0, 0}, 0.2f);
    mesh.Lathe(Alu, Arc({0, 0.36f}, 0.02f, 0, 360, 4), 14, At({0, 2.45f, -3.7f}) * Forward);  // the helm
    mesh.Tube(White, {{0, 2, -3.66f}, {0, 2.48f, -3.66f}}, 0.06f, 6);
    AddDeckhouse(mesh, 2.02f, 0.5f, 2.2f, -1.8f, 0.8f);
    mesh.Tube(Alu, {{0, 2.7f, -4.7f}, {0, 2.85f, 6.5f}}, 0.075f, 8);  // the mast, laid down
    mesh.Tube(Cloth(HouseCream), {{0.25f, 2.62f, -3.6f}, {0.25f, 2.66f, 0.4f}}, 0.13f, 8);
    for (float z : {-4.4f, 4.3f}) mesh.Tube(Wood, {{0, 2, z}, {0, 2.78f, z}}, 0.04f, 4);
}

void MotorYacht(Mesh& mesh) {
    Mesh boat;
    AddHull(boat, Lacquer(0xF0F0EC), 12, 1.4f, 0.3f);
    AddDeckhouse(boat, 1.72f, 0.85f, 3.4f, -3.6f, 1.02f);
    AddDeckhouse(boat, 2.55f, 0.36f, 0.4f, -3.2f, 0.78f);
    boat.Tube(Lacquer(0xF0F0EC),
              Bend({{-0.8f, 2.55f, -2.6f}, {-0.65f, 3.12f, -3.4f}, {0.65f, 3.12f, -3.4f}, {0.8f, 2.55f, -2.6f}}, 0.2f),
              0.07f, 6);
    boat.Box(Matt(0xB98F5A), {0, 0.85f, -6.1f}, {1.9f, 0.07f, 0.4f}, 0.03f);
    boat.Text(Matt(0x1B3A63), "LAZY DAYS", Facing({0, 1.3f, -6}, {0, 0, -1}), {0, 0}, 0.2f);
    boat.Panel(Pane, Facing({0, 2.08f, -3.56f}, {0, 0.13f, -1}), Rect({0, 0}, {1.4f, 0.55f}, 0.06f, 1), 0.02f, 0);
    for (vec2 cushion : {vec2(1.85f, -5.45f), vec2(2.0f, -5.78f)})
        AddCushion(boat, Plastic(0x2A4C86), At({0, cushion.x, cushion.y}),
                   {1.8f, (cushion.x - 1.74f) * 2, 0.24f + (2 - cushion.x) * 2}, 0.1f);
    for (float side : {-1.f, 1.f})
        for (float z : {-2.4f, -1.2f, 0.f}) boat.Ball(Pane, {side * 1.15f, 1.35f, z}, {0.06f, 0.1f, 0.42f}, 10);
    mesh.Add(boat, At({0, 0, 1.55f}));
}

}  // namespace content::loads
