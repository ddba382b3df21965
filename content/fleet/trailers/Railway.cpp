// Railway vehicles as loads.
#include "content/fleet/Palette.h"
#include "content/fleet/trailers/Loads.h"
#include "content/fleet/trucks/TruckLayout.h"

namespace content::loads {
using namespace palette;
namespace {

// `apart` is the distance from the middle to each bogie and must exceed 1.2, or the centre beam's
// length of `apart` * 2 - 2.4 is not positive. The beam comes after Mirror because it already
// spans both sides.
void AddBogies(Mesh& mesh, float apart) {
    // The tread of 0.34 at a centre height of 0.4 touches the rail's top at 0.06, and the flange
    // of 0.38 hangs down on the inner side of the rail.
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

// Filled by position in Carriage and Streetcar, so swapping two fields of one type would still
// compile and bend the shape.
struct Railcar {
    float floor, roof;
    float rake;  // how far the nose falls back
    uint32_t color, band;
    float windowLow, windowHigh;
    bool gangway = false;  // ends in the bellows and buffers where the next carriage goes on
};

void AddGangway(Mesh& mesh, const Railcar& car, float tip) {
    const Surface end = Facing({0, car.floor + 1.1f, tip + 0.01f}, {0, 0, 1});
    mesh.Panel(Grey, end, Rect({0, 0}, {0.86f, 1.95f}, 0.05f, 1), 0.03f, 0);
    mesh.Panel(Pane, end, Rect({0, 0.4f}, {0.5f, 0.75f}, 0.06f, 2), 0.035f, 0);
    mesh.Seam(Lift(end, 0.035f), {{0, -0.95f}, {0, 0}}, 0.03f);
    // Each further frame stands 0.05 further out and is 0.02 smaller, which makes the folds show.
    for (float fold : {0.f, 0.05f, 0.1f})
        mesh.Rim(fold > 0 ? Black : Rubber, Lift(end, fold), Rect({0, 0}, vec2(1.2f, 2.15f) - fold * 0.4f, 0.1f, 2),
                 0.15f, 0.07f);
    for (float side : {-1.f, 1.f}) {
        mesh.Lathe(Steel, {{0.32f, 0}, {0.32f, 0.17f}, {0.28f, 0.17f}, {0.28f, 0.07f}, {0, 0.07f}}, 12,
                   At({side * 0.86f, car.floor + 0.16f, tip - 0.14f}) * Forward);
        mesh.Tube(Alu, {{side * 0.72f, car.floor + 0.6f, tip + 0.04f}, {side * 0.72f, car.floor + 1.5f, tip + 0.03f}},
                  0.016f, 4);
    }
}

// Half of a railway car, with its nose at +z.
Mesh RailcarHalf(const Railcar& car) {
    constexpr float Tip = 4.65f;
    // Rows give a height and how far forward the nose reaches there. A `rake` of 1.7 puts it at
    // 4.14 below the windows, 2.95 near the roof and 2.14 at the roof.
    const Shell body({{car.floor, Tip - 0.15f, 1.16f, 0.6f, 0},
                      {car.floor + 0.35f, Tip, 1.22f, 0.6f, 0},
                      {car.windowLow, Tip - car.rake * 0.3f, 1.22f, 0.6f, 0},
                      {car.roof - 0.25f, Tip - car.rake, 1.14f, 0.6f, 0},
                      {car.roof, Tip - car.rake * 1.3f - 0.3f, 0.8f, 0.5f, 0}},
                     {.bow = 0.2f, .soft = 0.14f});
    Mesh mesh;
    body.Wall(mesh, Lacquer(car.color));
    body.Roof(mesh, Plastic(0x8E959B));
    // `r` is (from, bottom, to, top) on the body's outside, where 0 is the middle of the nose. The
    // lift keeps a layer from sharing a surface with the wall below it.
    auto coat = [&](const Look& look, float lift, vec4 r) {
        mesh.Patch(look, Lift(body.Outside(), lift), {{r.x, r.y}, {r.z, r.y}, {r.z, r.w}, {r.x, r.w}}, body.Columns(),
                   body.Rows());
    };
    coat(Lacquer(car.band), 0.016f, {0, car.floor + 0.2f, body.Back(), car.windowLow - 0.22f});
    if (!car.gangway) coat(Pane, 0.02f, {0, car.windowLow + 0.05f, body.Corner(0.55f), car.windowHigh});
    // Windows are placed from the back towards the nose, 0.78 wide in steps of 0.92, so 0.14 of
    // wall stays between them and the remainder ends up at the nose.
    for (float u = body.Back(-0.88f); u > body.Side(0.05f); u -= 0.92f)
        mesh.Panel(Pane, body.Outside(), OutlineOf({u, car.windowLow + 0.05f, u + 0.78f, car.windowHigh}, 0.1f), 0.012f,
                   0);
    for (const auto& [u, lamp] : {std::pair(0.52f, WhiteLamp), std::pair(0.76f, RedLamp)}) {
        // 0.6 parts the two lamps: a gangway end drops the white one at 0.52 and keeps the red one
        // at 0.76.
        if (car.gangway && u < 0.6f) continue;
        mesh.Panel(Alu, body.Outside(), Circle({u, car.floor + 0.5f}, 0.11f, 10), 0.04f, 0.01f);
        mesh.Panel(lamp, body.Outside(), Circle({u, car.floor + 0.5f}, 0.08f, 10), 0.047f, 0);
    }
    coat(Grey, 0.02f, {0, car.floor, body.Back(), car.floor + 0.2f});
    // The window loop starts from the same value, so the door frames the rearmost window with 0.06
    // on both sides.
    const float door = body.Back(-0.88f);
    mesh.Seam(Lift(body.Outside(), 0.02f),
              Closed(Corners({door - 0.06f, car.floor + 0.22f, door + 0.84f, car.windowHigh + 0.08f})), 0.03f);
    body.Floor(mesh, Dark);
    // Up to here just one side exists. The coupler, gangway and number lie across the middle and
    // come afterwards, so they are neither doubled nor reversed.
    mesh.Mirror();
    mesh.Box(Steel, {0, car.floor + 0.08f, Tip - 0.08f}, {0.3f, 0.2f, 0.36f}, 0.03f);  // the coupler
    if (car.gangway)
        AddGangway(mesh, car, Tip);
    else
        mesh.Text(White, "7", body.Outside(), {0, car.floor + 0.5f}, 0.26f, 0.03f);
    return mesh;
}

// Both halves share floor, roof, colours and window heights. The tail differs in `tailRake` and
// `gangway`, set on a copy, and is turned by 180 so that the backs meet.
void AddRailcar(Mesh& mesh, const Railcar& car, float tailRake, bool gangway) {
    mesh.Add(RailcarHalf(car));
    Railcar tail = car;
    tail.rake = tailRake;
    tail.gangway = gangway;
    mesh.Add(RailcarHalf(tail), At({0, 0, 0}, 180));
    AddBogies(mesh, 2.7f);
}

}  // namespace

// The nose falls back by 1.7, while the other end is almost upright and carries the gangway.
void Carriage(Mesh& mesh) { AddRailcar(mesh, {0.72f, 3.0f, 1.7f, 0xECECE8, 0x14557A, 1.75f, 2.5f}, 0.05f, true); }

void Streetcar(Mesh& mesh) {
    AddRailcar(mesh, {0.45f, 2.8f, 0.22f, HouseCream, 0xB3261C, 1.45f, 2.38f}, 0.22f, false);
    mesh.Box(Grey, {0, 2.86f, -1.6f}, {1.2f, 0.16f, 2}, 0.05f);
    // Both arms end on the crossbar, at height 3.05 and z 0.6.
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
    // `lump` spreads x from -0.85 to 0.84, while Chance varies z and the turn grows by 50 degrees,
    // so the boxes do not look like a neat row.
    for (uint32_t lump = 0; lump < 14; lump++)
        mesh.Box(Plastic(0x24262A), {float(lump) * 0.13f - 0.85f, 2.02f, -4.4f + 0.4f * Chance(lump)}, vec3(0.26f), 0,
                 mat3(Turned(float(lump) * 50, glm::normalize(vec3(1, 2, 3)))));
    mesh.Rim(brass, Facing({0, 1.55f, -4.6f}, {0, 0, -1}), Rect({0, 0}, {1.9f, 0.66f}, 0.08f, 2), 0.035f);
    mesh.Text(Matt(0xD9A93C), "1912", Facing({0, 1.55f, -4.6f}, {0, 0, -1}), {0, 0}, 0.3f);
    // One side only until Mirror; the side numbers follow it so that they read the right way
    // round.
    const size_t first = mesh.Mark();
    mesh.Box(Gunmetal, {0.72f, 0.03f, 0}, {0.08f, 0.06f, 9.2f}, 0);
    for (float z : {-3.3f, -1.6f, -0.3f, 1.f, 3.3f}) {
        // The three wheels within 2 of the middle are the large ones. Adding 0.06 to the radius
        // stands both sizes on top of the rail.
        const float radius = std::abs(z) < 2 ? 0.52f : 0.38f;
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
    // Reaches from -1.7 to 2.1, so it passes the three large wheels and ends inside the cylinder
    // that starts at 1.9.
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

}  // namespace content::loads
