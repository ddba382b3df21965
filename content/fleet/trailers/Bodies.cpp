// What stands on a trailer's frame: the open bodies, and the measures of all.
#include "content/fleet/trailers/BodyBuilder.h"

namespace content {
using namespace palette;
namespace {

class Builder : BodyBuilder {
public:
    using BodyBuilder::BodyBuilder;

    Mesh Build() {
        using enum TrailerBody;
        switch (shape.body) {
            case Box:
            case Cooler:
            case Curtain:
            case Container:
            case Livestock: return BuildVan(shape);
            case Tank:
            case RibbedTank:
            case ColdTank:
            case Silo: return BuildVessel(shape);
            case Tipper: AddTipper(); break;
            case Flatbed: AddFlatbed(); break;
            case Stakes: AddStakes(); break;
            case CarCarrier: AddCarCarrier(); break;
            case LowLoader: AddLowLoader(); break;
        }
        return std::move(mesh);
    }

private:
    // On the plate that leans from one place of the side view to another.
    void AddTailgate(vec2 foot, vec2 top) {
        const vec2 up = glm::normalize(top - foot);
        const Surface gate = Flat({0, foot.y, foot.x - 0.072f}, {1, 0, 0}, {0, up.y, up.x});
        AddLettering(mesh, shape, accent, gate, {0, 1.02f}, {1.9f, 0.3f});
        mesh.Panel(White, gate, Corners({-1.05f, 0.24f, 1.05f, 0.48f}), 0.004f, 0);
        for (float side : {-1.f, 1.f}) {
            for (float x : Steps(0.03f, 0.75f, 3))
                mesh.Panel(Plastic(0xC4161C), gate,
                           {{side * x, 0.48f},
                            {side * (x + 0.12f), 0.48f},
                            {side * (x + 0.3f), 0.24f},
                            {side * (x + 0.18f), 0.24f}},
                           0.01f, 0);
            AddBead(mesh, paint, gate, {{side * 1.12f, 0.1f}, {side * 1.12f, 1.5f}}, 0.14f, 0.07f);
            mesh.Box(Gunmetal, gate.at({side * 0.9f, 1.62f}), {0.14f, 0.16f, 0.24f}, 0.03f);
        }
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
        for (float share : {0.05f, 0.95f}) {
            const vec2 rib = glm::mix(wall[2], wall[3], share);
            mesh.Box(paint, {0, rib.y, rib.x - 0.08f}, {2.4f, 0.15f, 0.12f}, 0.035f);
        }
        mesh.Box(Steel, {0, DeckHeight - 0.03f, middle - 0.15f}, {2.3f, 0.1f, length - 0.4f});
        mesh.Tube(Chrome, {{0, 1.25f, TrailerFront - 0.15f}, {0, 2.75f, TrailerFront + 0.1f}}, 0.09f, 10);
        for (float side : {-1.f, 1.f}) AddLettering(mesh, shape, accent, Side(side, 1.19f), {0, 2.25f}, {3.5f, 0.5f});
        mesh.Tube(Cloth(0x2A3A4A),
                  {{-1.14f, TipperRim + 0.17f, TrailerFront - 0.3f}, {-1.14f, TipperRim + 0.17f, rear + 0.45f}}, 0.1f,
                  6);  // the sheet, rolled up
        AddTailgate(wall[3], wall[2]);
    }

    void AddDeck(float height, float from, float to) {
        constexpr int Planks = 8;
        for (uint32_t i = 0; i < Planks; i++)
            mesh.Box({Hex(0x7D6144) * (0.8f + 0.4f * Chance(i)), Made::Matt},
                     {(float(i) - 3.5f) * 0.3f, height - 0.03f, (from + to) / 2}, {0.295f, 0.06f, from - to - 0.1f}, 0);
        for (float side : {-1.f, 1.f}) {
            mesh.Box(paint, {side * 1.235f, height - 0.06f, (from + to) / 2}, {0.07f, 0.14f, from - to}, 0.012f);
            for (float z = from - 0.5f; z > to + 0.3f; z -= 0.9f)
                mesh.Skin(Plastic(0xF2C230), Facing({side * 1.274f, height - 0.03f, z}, {side, 0, 0}), {-0.2f, 0.2f},
                          {-0.02f, 0.02f});
        }
        mesh.Box(Steel, {0, height - 0.07f, (from + to) / 2}, {2.42f, 0.04f, from - to - 0.04f}, 0);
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

    // It stands on the deck; two straps hold it down.
    void AddToolChest(vec3 foot, vec3 size) {
        const vec3 top = foot + vec3(0, size.y, 0);
        const float front = foot.z + size.z / 2 + 0.03f, back = foot.z - size.z / 2 - 0.03f;
        mesh.Box(Gunmetal, (foot + top) / 2.f, size, 0.02f);
        mesh.Box(Alu, top, {size.x + 0.03f, 0.09f, size.z + 0.03f}, 0.025f);
        for (float x : {-0.66f, 0.66f}) {
            mesh.Sheet(Cloth(0xC8641E),
                       {{front, foot.y}, {front, top.y + 0.06f}, {back, top.y + 0.06f}, {back, foot.y}}, x - 0.035f,
                       x + 0.035f, 0.008f);
            mesh.Box(Chrome, {x, foot.y + size.y * 0.6f, back - 0.01f}, {0.1f, 0.1f, 0.03f}, 0.008f);
        }
        for (float z : {front, back})
            for (float x : {-0.95f, 0.f, 0.95f}) mesh.Box(Black, {x, top.y - 0.05f, z}, {0.13f, 0.12f, 0.03f}, 0.006f);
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
        AddToolChest({0, 1.42f, 0.85f}, {2.2f, 0.45f, 0.6f});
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
};

}  // namespace

RunningGear RunningGearOf(TrailerBody body) {
    using enum TrailerBody;
    switch (body) {
        case Container: return {-10.9f, {-6.3f, -7.6f, -8.9f}, {-5.3f, 1.6f}};
        case Stakes: return {-11.7f, {-6.3f, -7.6f, -8.9f}, {-5.3f, 1.7f}};
        case Tank:
        case RibbedTank:
        case ColdTank:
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

void AddLettering(Mesh& mesh, const TrailerShape& shape, const Look& ink, const Surface& wall, vec2 center, vec2 room) {
    constexpr float Lift = 0.024f;
    const float height = FittingHeight(shape.title, room.x, room.y);
    mesh.Text(ink, shape.title, wall, center, height, Lift);
    mesh.Text(ink, shape.motto, wall, center - vec2(0, height * 0.6f + room.y * 0.36f),
              FittingHeight(shape.motto, room.x, room.y * 0.32f), Lift);
}

Mesh BuildTrailerBody(const TrailerShape& shape) { return Builder(shape).Build(); }

}  // namespace content
