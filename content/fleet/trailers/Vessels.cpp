// Tanks and silos.
#include "content/fleet/trailers/BodyBuilder.h"

namespace content {
using namespace palette;
namespace {

constexpr float Dome = 0.42f;  // how far an end bulges

class Vessel : BodyBuilder {
public:
    explicit Vessel(const TrailerShape& shape) : BodyBuilder(shape) {
        paint = {Hex(shape.color), shape.color == PolishedSteel ? Made::Chrome : Made::Paint};
    }

    Mesh Build() {
        switch (shape.body) {
            case TrailerBody::Silo: AddSilo(); break;
            case TrailerBody::RibbedTank: AddRibbedTank(); break;
            case TrailerBody::ColdTank: AddColdTank(); break;
            default: AddTank();
        }
        return std::move(mesh);
    }

private:
    void AddHoop(const Look& look, float along, float radius, float axis, float height) {
        mesh.Lathe(look, {{along + 0.06f, radius}, {along, radius + height}, {along - 0.06f, radius}}, 24,
                   At({0, axis, middle}) * Forward);
    }

    void AddWarning(const Surface& wall, vec2 center, float size) {
        mesh.Panel(White, wall, Round(Circle(center, size, 4), 0, 0, 0.15f), 0.016f, 0);
        mesh.Panel(Plastic(0xD8261C), wall, Round(Circle(center, size * 0.84f, 4), 0, 0, 0.15f), 0.026f, 0);
        mesh.Text(White, "!", wall, center, size * 0.8f, 0.034f);
    }

    // The end that the chase camera sees.
    void AddRearSigns(float radius, float axis) {
        const Surface dome{[&](vec2 p) {
            return vec3(p.x, axis + p.y,
                        middle - half + Dome * (1 - std::sqrt(1 - glm::dot(p, p) / (radius * radius))));
        }};
        AddEmblem(mesh, shape.emblem, accent, ink, dome, {0, radius * 0.26f}, radius * 0.4f);
        const Line2 board = Rect({0, -radius * 0.3f}, {1.14f, 0.22f}, 0.04f, 1);
        mesh.Panel(accent, dome, board, 0.012f, 0);
        mesh.Text(ink, shape.title, dome, Middle(board), FittingHeight(shape.title, 1.04f, 0.13f), 0.022f);
        if (shape.hazard != 0) AddWarning(dome, {0, -radius * 0.6f}, radius * 0.17f);
    }

    // A barrel along z with domed ends and a lettered band.
    void AddBarrel(float radius, float axis) {
        Line2 profile;
        for (float angle : Steps(0, Pi / 2, 6))
            profile.push_back({half - Dome + Dome * std::cos(angle), radius * std::sin(angle)});
        for (size_t i = profile.size(); i-- > 0;) profile.push_back(profile[i] * vec2(-1, 1));
        mesh.Lathe(paint, profile, 24, At({0, axis, middle}) * Forward);
        for (float along : {0.6f - half, half - 0.6f}) AddHoop(Alu, along, radius, axis, 0.03f);
        for (float side : {-1.f, 1.f}) {
            const Surface wall{[&](vec2 p) {
                return vec3(side * radius * std::cos(p.y / radius), axis + radius * std::sin(p.y / radius),
                            middle + side * p.x);
            }};
            mesh.Skin(accent, Lift(wall, 0.006f), {0.7f - half, half - 0.7f}, Steps(-0.34f, 0.5f, 5));
            mesh.Text(ink, shape.title, wall, {0, 0.08f}, FittingHeight(shape.title, length - 5, 0.52f), 0.02f);
            AddEmblem(mesh, shape.emblem, ink, accent, wall, {side * (half - 1.4f), 0.08f}, 0.36f);
            if (shape.hazard != 0) AddWarning(wall, {side * (1.4f - half), 0.08f}, 0.32f);
        }
        AddRearSigns(radius, axis);
    }

    void AddWalkway(float height) {
        mesh.Box(Alu, {0.42f, height, middle}, {0.4f, 0.04f, length - 2});
        const float end = length / 2 - 1;
        mesh.Tube(Alu,
                  Bend({{0.62f, height, middle + end},
                        {0.62f, height + 0.3f, middle + end},
                        {0.62f, height + 0.3f, middle - end},
                        {0.62f, height, middle - end}},
                       0.1f),
                  0.018f, 5);
        for (float z : Steps(middle - end + 1, middle + end - 1, 3))
            mesh.Lathe(Alu, {{0.13f, 0}, {0.12f, 0.22f}, {-0.1f, 0.25f}}, 10, At({-0.05f, height, z}) * Upright);
        for (float x : {0.62f, 0.95f})
            mesh.Tube(Alu, Bend({{x, 1, rear}, {x, height - 0.1f, rear}, {x - 0.36f, height, rear + 1.1f}}, 0.4f, 3),
                      0.018f, 5);
        for (float y = 1.2f; y < height - 0.45f; y += 0.3f)
            mesh.Tube(Alu, {{0.62f, y, rear}, {0.95f, y, rear}}, 0.014f, 4);
    }

    // Saddles, the tubes that hold the hoses, and the box of the valves.
    void AddUnderBarrel() {
        for (float z : Steps(0.2f, rear + 1.4f, 4)) mesh.Box(Steel, {0, 1.42f, z}, {1.6f, 0.45f, 0.16f}, 0);
        for (float side : {-1.f, 1.f}) {
            mesh.Tube(Alu, {{side * 1.1f, 1.36f, -1.6f}, {side * 1.1f, 1.36f, rear + 0.8f}}, 0.09f, 8);
            for (float z : {-2.7f, rear + 1.4f}) mesh.Box(Steel, {side * 0.92f, 1.3f, z}, {0.36f, 0.06f, 0.08f}, 0);
        }
        mesh.Box(Alu, {0, 1.16f, rear + 0.35f}, {1.1f, 0.42f, 0.55f}, 0.03f);
        for (float x : {-0.28f, 0.f, 0.28f})
            mesh.Lathe(x == 0 ? Plastic(0xC8201A) : Chrome, {{0.2f, 0.08f}, {0, 0.08f}, {0, 0}}, 8,
                       At({x, 1.16f, rear}) * Forward);
    }

    void AddTank() {
        AddBarrel(1.14f, 2.42f);
        AddWalkway(3.58f);
        AddUnderBarrel();
    }

    // Acid is heavy, so its barrel is slim and stiffened.
    void AddRibbedTank() {
        constexpr float Radius = 0.94f, Axis = 2.24f;
        AddBarrel(Radius, Axis);
        for (float side : {-1.f, 1.f})
            for (float along : {half - 0.85f, half - 2, half - 2.3f}) AddHoop(paint, side * along, Radius, Axis, 0.09f);
        AddWalkway(3.22f);
        AddUnderBarrel();
    }

    // Thickly lagged, with no hatch but a pipe that lets off what boils.
    void AddColdTank() {
        constexpr float Radius = 1.25f, Axis = 2.55f;
        AddBarrel(Radius, Axis);
        AddUnderBarrel();
        for (float x : {-0.98f, 0.98f})
            mesh.Tube(Chrome,
                      Bend({{x * 0.5f, 1.2f, rear + 0.2f},
                            {x, 1.5f, rear + 0.2f},
                            {x, 3.85f, rear + 0.2f},
                            {x, 3.95f, rear + 0.02f}},
                           0.12f, 2),
                      0.045f, 6);
    }

    void AddSilo() {
        AddBarrel(1.1f, 2.68f);
        AddWalkway(3.8f);
        for (float z : {-1.2f, -3.7f, -6.2f, -8.7f}) {
            const float low = z > -2 ? -0.45f : -0.85f;
            mesh.Lathe(paint, {{0.65f, 1.05f}, {low, z > -2 ? 0.5f : 0.14f}}, 14,
                       At({0, 1.72f, z}) * Scaled({1, 1, 1.2f}) * Upright);
        }
        for (float z : {0.4f, rear + 0.9f})
            for (float side : {-1.f, 1.f}) mesh.Tube(Steel, {{side * 0.46f, 1.2f, z}, {side * 0.8f, 2, z}}, 0.06f, 6);
        mesh.Tube(Alu, Bend({{0, 0.8f, -3.4f}, {0, 0.8f, rear + 0.5f}, {0, 1.3f, rear + 0.1f}}, 0.2f), 0.07f, 8);
    }

    const float half = length / 2 - 0.15f;  // of the barrel's length
    const Look ink = glm::dot(accent.color, vec3(0.3f, 0.6f, 0.1f)) > 0.35f ? Dark : White;
};

}  // namespace

Mesh BuildVessel(const TrailerShape& shape) { return Vessel(shape).Build(); }

}  // namespace content
