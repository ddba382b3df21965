// Yachts as loads.
#include "content/fleet/Palette.h"
#include "content/fleet/trailers/Loads.h"
#include "content/kit/Trimmings.h"

namespace content::loads {
using namespace palette;
namespace {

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
