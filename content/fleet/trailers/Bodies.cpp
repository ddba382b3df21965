// What stands on a trailer's frame.
#include "content/fleet/Palette.h"
#include "content/fleet/trailers/TrailerShape.h"

namespace content {
using namespace palette;
namespace {

constexpr float Half = 1.275f;

class Builder {
public:
    explicit Builder(const TrailerShape& shape)
        : shape(shape),
          rear(RunningGearOf(shape.body).rear),
          length(TrailerFront - rear),
          middle((TrailerFront + rear) / 2),
          paint(Lacquer(shape.color)),
          accent(Plastic(shape.accent)) {}

    Mesh Build() {
        using enum TrailerBody;
        switch (shape.body) {
            case Box:
            case Cooler: AddBox(); break;
            case Curtain: AddCurtain(); break;
            case Container: AddContainer(); break;
            case Livestock: AddLivestock(); break;
            case Tank: AddTank(); break;
            case Silo: AddSilo(); break;
            case Tipper: AddTipper(); break;
            case Flatbed: AddFlatbed(); break;
            case Stakes: AddStakes(); break;
            case CarCarrier: AddCarCarrier(); break;
            case LowLoader: AddLowLoader(); break;
        }
        return std::move(mesh);
    }

private:
    // (0, 0) is the ground below the middle of the trailer.
    Surface Side(float side, float x = Half) const { return Facing({side * x, 0, middle}, {side, 0, 0}); }
    Surface Back(float behind = 0) const { return Facing({0, 0, rear - behind}, {0, 0, -1}); }

    void Letter(const Look& ink, const Surface& wall, vec2 center, vec2 room, float lift = 0.02f) {
        const float height = FittingHeight(shape.title, room.x, room.y);
        mesh.Text(ink, shape.title, wall, center, height, lift);
        mesh.Text(ink, shape.motto, wall, center - vec2(0, height * 0.95f),
                  FittingHeight(shape.motto, room.x, height * 0.3f), lift);
    }

    void AddRearDoors(const Look& door, const Look& ink) {
        const size_t first = mesh.Mark();
        mesh.Box(door, {0.605f, 2.6f, rear - 0.01f}, {1.19f, 2.56f, 0.05f}, 0.015f);
        for (float x : {0.16f, 0.98f}) {
            mesh.Tube(Alu, {{x, 1.24f, rear - 0.06f}, {x, 3.94f, rear - 0.06f}}, 0.016f, 6);
            mesh.Box(Alu, {x + (x < 0.5f ? 0.12f : -0.12f), 1.7f, rear - 0.07f}, {0.28f, 0.04f, 0.03f}, 0.008f);
        }
        for (float y : Steps(1.5f, 3.7f, 3)) mesh.Box(Gunmetal, {1.17f, y, rear - 0.04f}, {0.17f, 0.09f, 0.04f});
        mesh.Box(Alu, {1.245f, 2.6f, rear}, {0.07f, 2.8f, 0.08f}, 0.015f);
        mesh.Box(RedLamp, {1.12f, 3.95f, rear - 0.045f}, {0.14f, 0.04f, 0.02f}, 0);
        mesh.Seam(Back(0.036f), {{0.02f, 1.37f}, {1.1f, 1.37f}, {1.1f, 3.83f}, {0.02f, 3.83f}}, 0.045f, Hex(0xC4161C));
        mesh.Mirror(first);
        for (float y : {1.26f, 3.95f}) mesh.Box(Alu, {0, y, rear}, {2.5f, 0.11f, 0.075f}, 0.015f);
        Letter(ink, Back(0.07f), {0, 3.1f}, {1.85f, 0.3f});
        mesh.Panel(White, Back(0.036f), Circle({0.58f, 2.1f}, 0.12f, 14), 0.003f, 0);
        mesh.Rim(Plastic(0xC4161C), Back(0.038f), Circle({0.58f, 2.1f}, 0.13f, 14), 0.028f, 0.004f);
        mesh.Text(Dark, "80", Back(0.036f), {0.58f, 2.1f}, 0.09f);
    }

    // Bands that sweep up towards the rear.
    void AddSwoosh(const Surface& wall, float side, const std::vector<float>& columns) {
        auto band = [&](Line2 outline) {
            for (vec2& p : outline) p.x *= -side;
            mesh.Patch(accent, Lift(wall, 0.004f), outline, columns, {1.36f, 3.86f});
        };
        band({{3.3f, 1.3f}, {7, 1.3f}, {7, 3.9f}, {5.1f, 3.9f}});
        band({{2.75f, 1.3f}, {3.05f, 1.3f}, {4.85f, 3.9f}, {4.55f, 3.9f}});
        band({{-7, 1.3f}, {2.5f, 1.3f}, {2.7f, 1.6f}, {-7, 1.6f}});
    }

    void AddBox() {
        mesh.Box(paint, {0, 2.61f, middle}, {2 * Half, 2.78f, length}, 0.05f);
        for (float side : {-1.f, 1.f}) {
            for (float y : {1.28f, 3.94f}) mesh.Box(Alu, {side * 1.265f, y, middle}, {0.04f, 0.12f, length - 0.08f});
            mesh.Box(Alu, {side * 1.24f, 2.61f, TrailerFront - 0.04f}, {0.09f, 2.78f, 0.1f}, 0.03f);
            for (float u : Steps(-5.4f, 5.4f, 8))
                mesh.Seam(Side(side), {{u, 1.35f}, {u, 3.88f}}, 0.008f, paint.color * 0.6f);
            AddSwoosh(Side(side), side, {-6.7f, 6.7f});
            Letter(accent, Side(side), {side * 1.6f, 2.95f}, {8.4f, 0.95f});
        }
        AddRearDoors(paint, accent);
        if (shape.body != TrailerBody::Cooler) return;
        mesh.Box(White, {0, 3.0f, TrailerFront + 0.14f}, {1.8f, 1.6f, 0.4f}, 0.14f);
        for (float y : Steps(2.55f, 3.45f, 9)) mesh.Box(Black, {0, y, TrailerFront + 0.34f}, {1.3f, 0.06f, 0.02f}, 0);
    }

    void AddCurtain() {
        for (float side : {-1.f, 1.f}) {
            const Surface flat = Side(side, Half - 0.02f);
            const std::vector<float> columns = Steps(0.08f - length / 2, length / 2 - 0.08f, 86);
            const size_t first = mesh.Mark();
            mesh.Skin(Plastic(shape.color), flat, columns, {1.2f, 3.86f});
            AddSwoosh(flat, side, columns);
            // The folds are only in the light: cloth with real ones would show through its print from afar.
            for (MeshPoint& point : std::span(mesh.vertices).subspan(first)) {
                const float z = point.position.z, slack = 1.3f - 0.25f * point.position.y;
                point.normal.z += slack * (0.1f * std::cos(z * 10.1f) + 0.03f * std::cos(z * 2.3f));
                point.normal = glm::normalize(point.normal);
            }
            for (float z = 1; z > rear; z -= 0.62f) {
                mesh.Box(Dark, {side * 1.282f, 1.36f, z}, {0.012f, 0.4f, 0.045f}, 0);
                mesh.Box(Alu, {side * 1.29f, 1.3f, z}, {0.02f, 0.1f, 0.06f}, 0);
            }
            mesh.Box(Alu, {side * 1.25f, 3.92f, middle}, {0.07f, 0.16f, length}, 0.012f);
            Letter(accent, flat, {side * 1.6f, 2.95f}, {8.4f, 1.05f}, 0.03f);
        }
        for (float z : {TrailerFront - 0.04f, rear + 0.06f})
            mesh.Box(Alu, {0, 2.6f, z}, {2 * Half, 2.8f, 0.08f}, 0.03f);
        mesh.Box(Matt(0xD8DCE0), {0, 3.98f, middle}, {2.5f, 0.05f, length - 0.1f}, 0.02f);
        mesh.Box(Steel, {0, 1.22f, middle}, {2.48f, 0.12f, length - 0.1f});
        AddRearDoors(Plastic(0xDADDE0), Plastic(shape.color));
    }

    void AddContainer() {
        const Look steel = Plastic(shape.color);
        mesh.Box(steel, {0, 2.62f, middle}, {2.36f, 2.7f, length - 0.06f});
        for (float side : {-1.f, 1.f}) {
            for (float z = TrailerFront - 0.32f; z > rear + 0.2f; z -= 0.29f)
                mesh.Box(steel, {side * 1.19f, 2.62f, z}, {0.08f, 2.5f, 0.17f}, 0.035f);
            for (float y : {1.32f, 3.93f}) mesh.Box(steel, {side * 1.18f, y, middle}, {0.13f, 0.15f, length}, 0.012f);
            for (float z : {TrailerFront - 0.08f, rear + 0.08f})
                mesh.Box(steel, {side * 1.17f, 2.62f, z}, {0.17f, 2.78f, 0.17f}, 0.012f);
            Letter(accent, Side(side, 1.23f), {0, 2.85f}, {9, 0.9f});
        }
        AddRearDoors(steel, accent);
    }

    void AddLivestock() {
        mesh.Box(Dark, {0, 2.6f, middle}, {2.4f, 2.6f, length - 0.2f}, 0);
        mesh.Box(Alu, {0, 3.9f, middle}, {2 * Half, 0.2f, length}, 0.07f);
        mesh.Box(paint, {0, 2.58f, TrailerFront - 0.6f}, {2 * Half + 0.02f, 2.72f, 1.2f}, 0.08f);
        for (float side : {-1.f, 1.f}) {
            for (float floor : {1.22f, 2.52f}) {
                mesh.Box(floor < 2 ? paint : Alu, {side * 1.25f, floor + 0.35f, middle}, {0.04f, 0.7f, length - 0.05f});
                for (float y : {0.87f, 1.1f})
                    mesh.Box(Alu, {side * 1.25f, floor + y, middle}, {0.035f, 0.1f, length - 0.05f});
            }
            for (float z : Steps(0, rear + 0.1f, 8)) mesh.Box(Alu, {side * 1.245f, 2.86f, z}, {0.07f, 1.9f, 0.09f});
            mesh.Text(accent, shape.title, Side(side), {0, 1.58f}, 0.42f);
        }
        AddRearDoors(Alu, Plastic(shape.color));
    }

    // A barrel along z with domed ends and a lettered band.
    void AddBarrel(const Look& shell, float radius, float axis) {
        const float half = length / 2 - 0.15f;
        Line2 profile;
        for (float angle : Steps(0, Pi / 2, 6))
            profile.push_back({half - 0.5f + 0.5f * std::cos(angle), radius * std::sin(angle)});
        for (size_t i = profile.size(); i-- > 0;) profile.push_back(profile[i] * vec2(-1, 1));
        const mat4 place = At({0, axis, middle}) * Forward;
        mesh.Lathe(shell, profile, 32, place);
        for (float x : {0.6f - half, half - 0.6f})
            mesh.Lathe(
                Alu,
                {{x + 0.05f, radius}, {x + 0.03f, radius + 0.025f}, {x - 0.03f, radius + 0.025f}, {x - 0.05f, radius}},
                32, place);
        for (float side : {-1.f, 1.f}) {
            const Surface wall{[&](vec2 p) {
                return vec3(side * radius * std::cos(p.y / radius), axis + radius * std::sin(p.y / radius),
                            middle + side * p.x);
            }};
            mesh.Skin(accent, Lift(wall, 0.006f), {0.7f - half, half - 0.7f}, Steps(-0.34f, 0.5f, 5));
            const Look ink = glm::dot(accent.color, vec3(0.3f, 0.6f, 0.1f)) > 0.35f ? Dark : White;
            mesh.Text(ink, shape.title, wall, {0, 0.08f}, FittingHeight(shape.title, length - 4.4f, 0.52f), 0.02f);
            if (shape.hazard == 0) continue;
            for (float u : {1.25f - half, half - 1.25f}) {
                mesh.Panel(White, wall, Round(Circle({u, 0.08f}, 0.3f, 4), 0, 0, 0.1f), 0.014f, 0);
                mesh.Panel(Plastic(0xD8261C), wall, Round(Circle({u, 0.08f}, 0.25f, 4), 0, 0, 0.1f), 0.02f, 0);
                mesh.Text(White, "!", wall, {u, 0.08f}, 0.24f, 0.03f);
            }
        }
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
            mesh.Lathe(Alu, {{0.13f, 0}, {0.12f, 0.22f}, {-0.1f, 0.25f}}, 14, At({-0.05f, height, z}) * Upright);
        for (float x : {0.25f, 0.6f})
            mesh.Tube(Alu, Bend({{x, 1, rear}, {x, height + 0.05f, rear}, {x, height + 0.05f, rear + 1.2f}}, 0.4f),
                      0.018f, 5);
        for (float y = 1.2f; y < height - 0.3f; y += 0.3f)
            mesh.Tube(Alu, {{0.25f, y, rear}, {0.6f, y, rear}}, 0.014f, 4);
    }

    void AddTank() {
        const bool polished = shape.color == PolishedSteel;
        AddBarrel(polished ? Look{paint.color, Made::Chrome} : paint, 1.14f, 2.42f);
        AddWalkway(3.58f);
        for (float z : Steps(0.2f, rear + 1.4f, 4)) mesh.Box(Steel, {0, 1.42f, z}, {1.6f, 0.45f, 0.16f}, 0.03f);
        for (float side : {-1.f, 1.f})
            mesh.Tube(Alu, {{side * 1.1f, 1.36f, -1.6f}, {side * 1.1f, 1.36f, rear + 0.8f}}, 0.09f, 8);
        mesh.Box(Alu, {0, 1.2f, rear + 0.35f}, {1.1f, 0.5f, 0.55f}, 0.03f);
    }

    void AddSilo() {
        AddBarrel(paint, 1.1f, 2.68f);
        AddWalkway(3.8f);
        for (float z : {-1.2f, -3.7f, -6.2f, -8.7f}) {
            const float low = z > -2 ? -0.45f : -0.85f;
            mesh.Lathe(paint, {{0.65f, 1.05f}, {low, z > -2 ? 0.5f : 0.14f}}, 20,
                       At({0, 1.72f, z}) * Scaled({1, 1, 1.2f}) * Upright);
        }
        for (float z : {0.4f, rear + 0.9f})
            for (float side : {-1.f, 1.f}) mesh.Tube(Steel, {{side * 0.46f, 1.2f, z}, {side * 0.8f, 2, z}}, 0.06f, 6);
        mesh.Tube(Alu, Bend({{0, 0.8f, -3.4f}, {0, 0.8f, rear + 0.5f}, {0, 1.3f, rear + 0.1f}}, 0.2f), 0.07f, 8);
    }

    void AddTipper() {
        const size_t first = mesh.Mark();
        const Line2 wall{{TrailerFront - 0.35f, DeckHeight},
                         {TrailerFront, TipperRim},
                         {rear + 0.25f, TipperRim},
                         {rear, DeckHeight}};
        mesh.Prism(paint, wall, 1.12f, 1.19f);
        mesh.Box(paint, {1.2f, TipperRim, middle + 0.12f}, {0.15f, 0.16f, length - 0.2f}, 0.035f);
        mesh.Box(paint, {1.19f, DeckHeight + 0.05f, middle - 0.15f}, {0.15f, 0.16f, length - 0.4f}, 0.035f);
        for (float z : {0.6f, -0.3f, -1.2f, -5.2f, -6.1f, -7.f})
            mesh.Box(paint, {1.21f, 2.08f, z}, {0.11f, 1.5f, 0.17f}, 0.035f);
        mesh.Mirror(first);
        mesh.Sheet(paint, {wall[0], wall[1], wall[1] + vec2(0, 0.2f)}, -1.19f, 1.19f, -0.07f);
        mesh.Sheet(paint, {wall[2], wall[3]}, -1.19f, 1.19f, 0.07f);
        for (float share : {0.05f, 0.5f, 0.95f}) {
            const vec2 rib = glm::mix(wall[2], wall[3], share);
            mesh.Box(paint, {0, rib.y, rib.x - 0.08f}, {2.4f, 0.15f, 0.12f}, 0.035f);
        }
        mesh.Box(Steel, {0, DeckHeight - 0.03f, middle - 0.15f}, {2.3f, 0.1f, length - 0.4f});
        mesh.Tube(Chrome, {{0, 1.25f, TrailerFront - 0.15f}, {0, 2.75f, TrailerFront + 0.1f}}, 0.09f, 10);
        for (float side : {-1.f, 1.f}) Letter(accent, Side(side, 1.19f), {0, 2.25f}, {3.5f, 0.5f});
    }

    void AddDeck(float height, float from, float to) {
        constexpr int planks = 8;
        for (uint32_t i = 0; i < planks; i++)
            mesh.Box({Hex(0x7D6144) * (0.8f + 0.4f * Chance(i)), Made::Matt},
                     {(float(i) - 3.5f) * 0.3f, height - 0.03f, (from + to) / 2}, {0.295f, 0.06f, from - to - 0.1f}, 0);
        for (float side : {-1.f, 1.f}) {
            mesh.Box(paint, {side * 1.235f, height - 0.06f, (from + to) / 2}, {0.07f, 0.14f, from - to}, 0.012f);
            for (float z = from - 0.5f; z > to + 0.3f; z -= 0.9f)
                mesh.Box(Plastic(0xF2C230), {side * 1.271f, height - 0.03f, z}, {0.004f, 0.04f, 0.4f}, 0);
        }
        mesh.Box(paint, {0, height - 0.08f, to + 0.04f}, {2.5f, 0.18f, 0.08f}, 0.012f);
    }

    void AddHeadboard(float height) {
        mesh.Box(paint, {0, DeckHeight + height / 2 - 0.06f, TrailerFront - 0.04f}, {2.52f, height + 0.12f, 0.06f},
                 0.02f);
        for (float x : Steps(-1.2f, 1.2f, 3))
            mesh.Box(paint, {x, DeckHeight + height / 2, TrailerFront - 0.1f}, {0.09f, height, 0.1f}, 0.015f);
    }

    void AddFlatbed() {
        AddDeck(DeckHeight, TrailerFront, rear);
        AddHeadboard(1.3f);
    }

    void AddStakes() {
        AddHeadboard(2.3f);
        for (float z : Steps(0.5f, rear + 0.6f, 5)) {
            mesh.Box(paint, {0, DeckHeight - 0.06f, z}, {2.46f, 0.14f, 0.16f}, 0.02f);
            for (float side : {-1.f, 1.f}) mesh.Box(paint, {side * 1.22f, 2.35f, z}, {0.09f, 2.3f, 0.12f}, 0.025f);
        }
    }

    void AddCarCarrier() {
        const size_t first = mesh.Mark();
        for (float y : {DeckHeight, UpperDeckHeight}) {
            mesh.Box(Alu, {0.82f, y - 0.03f, middle}, {0.7f, 0.05f, length});
            mesh.Box(paint, {1.22f, y - 0.03f, middle}, {0.1f, 0.16f, length}, 0.02f);
        }
        const std::vector<float> posts = Steps(TrailerFront - 0.1f, rear + 0.1f, 4);
        for (float z : posts) mesh.Box(paint, {1.22f, 2.4f, z}, {0.1f, 2.3f, 0.14f}, 0.02f);
        for (size_t bay : {0u, 3u})
            mesh.Tube(paint, {{1.22f, DeckHeight, posts[bay]}, {1.22f, UpperDeckHeight, posts[bay + 1]}}, 0.035f, 6);
        for (float y : {3.2f, 3.5f}) mesh.Tube(Alu, {{1.22f, y, posts.front()}, {1.22f, y, posts.back()}}, 0.012f, 4);
        mesh.Mirror(first);
        for (float z : posts)
            for (float y : {DeckHeight, UpperDeckHeight}) mesh.Box(paint, {0, y - 0.08f, z}, {2.4f, 0.06f, 0.12f});
    }

    void AddLowLoader() {
        mesh.Prism(paint,
                   Round({{TrailerFront, 1.16f},
                          {TrailerFront, 1.42f},
                          {-2.1f, 1.42f},
                          {-2.7f, LowDeckHeight},
                          {-2.7f, 0.86f},
                          {-2.1f, 1.16f}},
                         0.06f, 2, 9),
                   -1.26f, 1.26f, 0.03f);
        mesh.Box(Alu, {0, 1.64f, 0.85f}, {2.2f, 0.45f, 0.6f}, 0.03f);
        AddDeck(LowDeckHeight, -2.6f, rear);
        const Surface board = Back(0.03f);
        mesh.Box(Plastic(0xF2C230), {0, 1.27f, rear + 0.01f}, {1.9f, 0.3f, 0.04f});
        mesh.Text(Dark, "HEAVY LOAD", board, {0, 1.27f}, 0.19f, 0.004f);
        for (float side : {-1.f, 1.f}) {
            mesh.Tube(Black, {{side * 1.18f, LowDeckHeight, rear + 0.08f}, {side * 1.18f, 1.5f, rear + 0.08f}}, 0.02f,
                      5);
            mesh.Ball(AmberLamp, {side * 1.18f, 1.56f, rear + 0.08f}, {0.07f, 0.1f, 0.07f}, 8);
        }
    }

    const TrailerShape& shape;
    float rear, length, middle;
    Look paint, accent;
    Mesh mesh;
};

}  // namespace

RunningGear RunningGearOf(TrailerBody body) {
    using enum TrailerBody;
    switch (body) {
        case Container: return {-10.9f, {-6.3f, -7.6f, -8.9f}, {-5.3f, 1.6f}};
        case Stakes: return {-11.7f, {-6.3f, -7.6f, -8.9f}, {-5.3f, 1.7f}};
        case Tank:
        case Silo: return {-10.4f, {-5.8f, -7.1f, -8.4f}, {-5.0f, 1.7f}};
        case Tipper: return {-7.7f, {-5.0f, -6.3f}, {-4.2f, 1.6f}};
        case CarCarrier: return {-12.3f, {-7.6f, -8.9f}, {-5.8f, 1.8f}};
        case LowLoader: return {-12.3f, {-7.0f, -8.3f, -9.6f}, {-5.6f, 1.2f}};
        case Flatbed: return {-12.3f, {-6.5f, -7.8f, -9.1f}, {-5.5f, 1.3f}};
        default: return {-12.3f, {-6.5f, -7.8f, -9.1f}, {-5.5f, 1.5f}};
    }
}

vec3 LoadPlace(TrailerBody body) {
    const float rear = RunningGearOf(body).rear;
    if (body == TrailerBody::LowLoader) return {0, LowDeckHeight, (rear - 2.7f) / 2};
    return {0, DeckHeight, (rear + TrailerFront - 0.1f) / 2};
}

Mesh BuildTrailerBody(const TrailerShape& shape) { return Builder(shape).Build(); }

}  // namespace content
