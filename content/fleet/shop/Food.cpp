#include <map>

#include "content/fleet/Palette.h"
#include "content/fleet/shop/Wares.h"

namespace content {
using namespace palette;
namespace {

const Look China{Hex(0xEDEAE2), Made::Window};
const Look Herb = Matt(0x4E9A35);

void AddPlate(Mesh& mesh, float radius) {
    mesh.Lathe(China,
               {{0.03f, 0}, {0.04f, radius * 0.68f}, {0.13f, radius * 0.96f}, {0.12f, radius}, {0, radius * 0.66f}}, 40,
               Upright);
}

void Scatter(Mesh& mesh, const Look& look, vec3 middle, float spread, vec3 size, uint32_t count) {
    for (uint32_t i = 0; i < count; i++) {
        const float angle = float(i) * 2.4f + look.color.r * 40;
        const float out = spread * std::sqrt((float(i) + 0.5f) / float(count));
        mesh.Ball(look, middle + vec3(std::cos(angle), 0, std::sin(angle)) * out, size * (0.8f + 0.4f * Chance(i)), 10);
    }
}

void Apple(Mesh& mesh) {
    const Line2 profile{{0.62f, 0}, {0.76f, 0.16f}, {0.86f, 0.36f},  {0.84f, 0.58f},  {0.68f, 0.82f}, {0.4f, 0.97f},
                        {0.05f, 1}, {-0.35f, 0.9f}, {-0.68f, 0.68f}, {-0.86f, 0.42f}, {-0.8f, 0}};
    mesh.Lathe({Hex(0xC8201A), Made::Window}, profile, 32, Upright);
    for (MeshPoint& point : mesh.vertices)
        point.color =
            glm::mix(point.color, Hex(0xE0A028), Smooth(0.3f, 1.8f, point.position.x + point.position.y * 0.8f));
    mesh.Tube(Matt(0x5A3820), Bend({{0, 0.6f, 0}, {0, 1, 0}, {-0.14f, 1.25f, 0}}, 0.2f), 0.045f);
    Mesh leaf;
    leaf.Ball(Herb, {0.38f, 0, 0}, {0.4f, 0.03f, 0.2f});
    mesh.Add(leaf, At({0, 0.98f, 0}) * Turned(24, {0, 0, 1}) * Turned(-30, {1, 0, 0}));
}

void Coffee(Mesh& mesh) {
    AddPlate(mesh, 1);
    mesh.Lathe(Plastic(0x5A3014), {{0.74f, 0}, {0.74f, 0.5f}}, 32, Upright);
    mesh.Lathe(Matt(0xC8965A), {{0.74f, 0.5f}, {0.74f, 0.61f}}, 32, Upright);
    mesh.Lathe(China, {{0.72f, 0.6f}, {0.85f, 0.62f}, {0.85f, 0.67f}, {0.45f, 0.6f}, {0.18f, 0.46f}, {0.04f, 0.3f}}, 32,
               Upright);
    mesh.Tube(China, Bend({{0.62f, 0.72f, 0}, {1.02f, 0.74f, 0}, {0.92f, 0.32f, 0}, {0.5f, 0.28f, 0}}, 0.25f), 0.06f);
}

void Soup(Mesh& mesh) {
    mesh.Lathe(Plastic(0xD0501A), {{0.55f, 0}, {0.55f, 0.92f}}, 32, Upright);
    mesh.Lathe(China, {{0.53f, 0.9f}, {0.68f, 0.95f}, {0.68f, 1}}, 32, Upright);
    mesh.Lathe({Hex(0x1D5F7A), Made::Window}, {{0.68f, 1}, {0.35f, 0.88f}, {0.1f, 0.6f}, {0, 0.4f}}, 32, Upright);
    Scatter(mesh, Herb, {0, 0.56f, 0}, 0.65f, {0.06f, 0.02f, 0.04f}, 12);
    Scatter(mesh, Matt(0xE0B870), {0, 0.56f, 0}, 0.45f, {0.11f, 0.07f, 0.1f}, 6);
    mesh.Tube(Chrome, {{0.4f, 0.5f, 0.2f}, {1.2f, 1, 0.5f}}, 0.045f);
}

void Sandwich(Mesh& mesh) {
    const std::pair<uint32_t, float> layers[] = {{0xD9A860, 0.24f}, {0x5AAA3A, 0.07f}, {0xE08A80, 0.09f},
                                                 {0xF2C230, 0.06f}, {0xD8321E, 0.1f},  {0x5AAA3A, 0.06f},
                                                 {0xD9A860, 0.24f}};
    float y = 0;
    for (const auto& [color, thickness] : layers) {
        Line2 slice = Round({{-0.75f, -1}, {-0.75f, 1}, {0.8f, 0}}, 0.2f, 4, 0.09f);
        if (thickness < 0.2f)
            for (vec2& p : slice) p *= 1.04f + 0.07f * Noise(p * 5.f + y * 30);
        Mesh layer;
        layer.Prism(Matt(color), slice, y, y + thickness, 0.04f);
        if (thickness > 0.2f) layer.Prism(Matt(0xF4E2B8), Shrink(slice, 0.08f), y - 0.004f, y + thickness + 0.004f, 0);
        mesh.Add(layer, At({}, 150) * Upright);
        y += thickness;
    }
}

void Pasta(Mesh& mesh) {
    AddPlate(mesh, 1.15f);
    for (uint32_t strand = 0; strand < 34; strand++) {
        Line3 path;
        const float radius = 0.72f - float(strand) * 0.015f;
        for (float t : Steps(0, 5, 16)) {
            const float angle = t + float(strand) * 2.4f;
            const float out = radius + 0.1f * Noise({t, float(strand) * 3.1f + 0.5f});
            path.push_back({std::cos(angle) * out, 0.09f + float(strand) * 0.011f + 0.04f * std::sin(t * 2),
                            std::sin(angle) * out});
        }
        mesh.Tube(Plastic(0xE8C060), path, 0.035f, 6);
    }
    Scatter(mesh, Plastic(0xB82414), {0, 0.47f, 0}, 0.26f, {0.16f, 0.09f, 0.16f}, 9);
    Scatter(mesh, Herb, {0, 0.6f, 0}, 0.14f, {0.12f, 0.025f, 0.07f}, 3);
}

void Dinner(Mesh& mesh) {
    AddPlate(mesh, 1.2f);
    Mesh steak;
    steak.Prism(Plastic(0x6B3418),
                Round({{-0.5f, -0.2f}, {0.1f, -0.38f}, {0.55f, -0.15f}, {0.45f, 0.3f}, {-0.4f, 0.32f}}, 0.3f), 0, 0.2f,
                0.06f);
    for (float z : Steps(-0.3f, 0.33f, 3)) steak.Box(Matt(0x2A140A), {0.2f, 0, z}, {0.01f, 0.45f, 0.05f}, 0);
    mesh.Add(steak, At({-0.2f, 0.05f, -0.3f}, 70) * Upright);
    Scatter(mesh, Matt(0xE0B450), {0.42f, 0.18f, 0.3f}, 0.3f, {0.18f, 0.14f, 0.14f}, 5);
    Scatter(mesh, Plastic(0x5AAA3A), {-0.38f, 0.11f, 0.42f}, 0.3f, vec3(0.06f), 26);
    Scatter(mesh, Plastic(0xD8321E), {0.6f, 0.16f, -0.35f}, 0.13f, vec3(0.11f), 2);
}

}  // namespace

std::optional<Mesh> BuildFood(std::string_view id) {
    static const std::map<std::string_view, void (*)(Mesh&)> menu{
        {"food_apple_000", Apple},       {"food_coffee_001", Coffee}, {"food_soup_002", Soup},
        {"food_sandwich_003", Sandwich}, {"food_pasta_004", Pasta},   {"food_dinner_005", Dinner}};
    const auto dish = menu.find(id);
    if (dish == menu.end()) return {};
    Mesh mesh;
    dish->second(mesh);
    return mesh;
}

}  // namespace content
