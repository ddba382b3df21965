// The closed bodies with doors at the rear.
#include "content/fleet/trailers/BodyBuilder.h"

namespace content {
using namespace palette;
namespace {

class Van : BodyBuilder {
public:
    using BodyBuilder::BodyBuilder;

    Mesh Build() {
        switch (shape.body) {
            case TrailerBody::Curtain: AddCurtain(); break;
            case TrailerBody::Container: AddContainer(); break;
            case TrailerBody::Livestock: AddLivestock(); break;
            default: AddBox();
        }
        if (shape.body != TrailerBody::Cooler)
            AddEmblem(mesh, shape.emblem, accent, Plastic(shape.color), Facing({0, 0, TrailerFront}, {0, 0, 1}),
                      {0, 2.9f}, 0.6f);
        return std::move(mesh);
    }

private:
    // The locking bars keep to the edges and the foot of the doors, clear of the lettering.
    void AddRearDoors(const Look& door, const Look& ink) {
        const Surface doors = Back(0.036f);
        const size_t first = mesh.Mark();
        mesh.Box(door, {0.605f, 2.6f, rear - 0.01f}, {1.2f, 2.58f, 0.05f}, 0.008f);
        for (vec2 bar : {vec2(0.14f, 2.05f), vec2(1.02f, 3.94f)}) {
            mesh.Tube(Alu, {{bar.x, 1.24f, rear - 0.055f}, {bar.x, bar.y, rear - 0.055f}}, 0.018f, 5);
            mesh.Box(Alu, {bar.x + (bar.x < 0.5f ? 0.12f : -0.12f), 1.62f, rear - 0.06f}, {0.28f, 0.04f, 0.04f}, 0);
        }
        for (float y : Steps(1.5f, 3.7f, 3)) mesh.Box(Gunmetal, {1.18f, y, rear - 0.04f}, {0.15f, 0.09f, 0.04f}, 0);
        mesh.Box(Alu, {1.245f, 2.6f, rear}, {0.07f, 2.8f, 0.08f}, 0.015f);
        mesh.Box(RedLamp, {1.06f, 3.95f, rear - 0.045f}, {0.24f, 0.05f, 0.02f}, 0);
        AddBead(mesh, Plastic(0xC4161C), doors, {{0.02f, 1.38f}, {1.1f, 1.38f}}, 0.06f, 0.004f);
        mesh.Mirror(first);
        for (float y : {1.26f, 3.95f}) mesh.Box(Alu, {0, y, rear}, {2.5f, 0.11f, 0.075f}, 0.015f);
        AddEmblem(mesh, shape.emblem, ink, {door.color, Made::Plastic}, doors, {0, 3.3f}, 0.48f);
        AddLettering(mesh, shape, ink, doors, {0, 2.52f}, {1.85f, 0.28f});
        mesh.Panel(Plastic(0xC4161C), doors, Circle({0.68f, 1.9f}, 0.13f, 12), 0.003f, 0);
        mesh.Panel(White, doors, Circle({0.68f, 1.9f}, 0.1f, 12), 0.008f, 0);
        mesh.Text(Dark, "80", doors, {0.68f, 1.9f}, 0.09f);
    }

    // In the second colour, each kind of body its own; drawn with the rear to the right.
    std::vector<Line2> Pattern() const {
        if (shape.body == TrailerBody::Box) {
            std::vector<Line2> bars{Corners({-7, 1.3f, 7, 1.62f})};
            for (float i : {0.f, 1.f, 2.f, 3.f})
                bars.push_back(Corners({6.2f - i * 0.55f + i * 0.08f, 1.7f, 6.62f - i * 0.55f, 3.9f}));
            return bars;
        }
        if (shape.body == TrailerBody::Cooler) {
            std::vector<Line2> wave;
            auto crest = [](float u) {
                return vec2(u, 1.7f + 0.16f * std::sin(u * 0.9f) + 2.2f * Smooth(2.4f, 7.4f, u));
            };
            for (float u : Steps(-7, 6.5f, 27))
                wave.push_back({{u, 1.3f}, {u + 0.5f, 1.3f}, crest(u + 0.5f), crest(u)});
            return wave;
        }
        return {{{4.1f, 1.3f}, {7, 1.3f}, {7, 3.9f}, {5.7f, 3.9f}},
                {{3.55f, 1.3f}, {3.85f, 1.3f}, {5.45f, 3.9f}, {5.15f, 3.9f}},
                {{-7, 1.3f}, {3.3f, 1.3f}, {3.48f, 1.6f}, {-7, 1.6f}}};
    }

    void AddPattern(const Surface& wall, float side, const std::vector<float>& columns) {
        for (Line2 outline : Pattern()) {
            for (vec2& p : outline) p.x *= -side;
            mesh.Patch(accent, Lift(wall, 0.004f), outline, columns, {1.36f, 3.86f});
        }
    }

    void AddSideSigns(const Surface& wall, float side) {
        AddEmblem(mesh, shape.emblem, accent, Plastic(shape.color), wall, {side * 5.4f, 2.85f}, 0.82f);
        AddLettering(mesh, shape, accent, wall, {side * 0.3f, 3.05f}, {7.8f, 0.95f});
    }

    void AddRoofBows(float y) {
        for (float z : Steps(TrailerFront - 1, rear + 1, 9))
            AddBead(mesh, Matt(0xC4C8CC), Facing({0, y, z}, {0, 1, 0}), {{-1.2f, 0}, {1.2f, 0}}, 0.1f, 0.02f);
    }

    void AddBox() {
        mesh.Box(paint, {0, 2.61f, middle}, {2 * Half, 2.78f, length}, 0.05f);
        mesh.Box(Matt(0xD8DCE0), {0, 4, middle}, {2.42f, 0.08f, length - 0.14f}, 0);
        AddRoofBows(4.04f);
        for (float side : {-1.f, 1.f}) {
            for (float y : {1.28f, 3.94f}) mesh.Box(Alu, {side * 1.265f, y, middle}, {0.04f, 0.12f, length - 0.08f});
            mesh.Box(Alu, {side * 1.24f, 2.61f, TrailerFront - 0.04f}, {0.09f, 2.78f, 0.1f}, 0.03f);
            AddPattern(Side(side), side, {-6.7f, 6.7f});
            AddSideSigns(Side(side), side);
        }
        AddRearDoors(paint, accent);
        if (shape.body != TrailerBody::Cooler) return;
        mesh.Box(White, {0, 3.0f, TrailerFront + 0.14f}, {1.8f, 1.6f, 0.4f}, 0.14f);
        for (float y : Steps(2.55f, 3.45f, 9)) mesh.Box(Black, {0, y, TrailerFront + 0.34f}, {1.3f, 0.06f, 0.02f}, 0);
    }

    void AddCurtain() {
        for (float side : {-1.f, 1.f}) {
            const Surface flat = Side(side, Half - 0.02f);
            const std::vector<float> columns = Steps(0.08f - length / 2, length / 2 - 0.08f, 64);
            const size_t first = mesh.Mark();
            mesh.Skin(Plastic(shape.color), flat, columns, {1.2f, 3.86f});
            AddPattern(flat, side, columns);
            // The folds are only in the light: cloth with real ones would show through its print from afar.
            for (MeshPoint& point : std::span(mesh.vertices).subspan(first)) {
                const float z = point.position.z, slack = 1.3f - 0.25f * point.position.y;
                point.normal.z += slack * (0.1f * std::cos(z * 7.5f) + 0.03f * std::cos(z * 2.3f));
                point.normal = glm::normalize(point.normal);
            }
            for (float z = 1; z > rear; z -= 0.62f) {
                const float u = side * (z - middle);
                AddBead(mesh, Dark, Lift(flat, 0.008f), {{u, 1.2f}, {u, 1.56f}}, 0.05f, 0.012f);
                AddBead(mesh, Alu, Lift(flat, 0.012f), {{u, 1.25f}, {u, 1.36f}}, 0.07f, 0.025f);
            }
            mesh.Box(Alu, {side * 1.25f, 3.92f, middle}, {0.07f, 0.16f, length}, 0.012f);
            AddSideSigns(flat, side);
        }
        for (float z : {TrailerFront - 0.04f, rear + 0.06f})
            mesh.Box(Alu, {0, 2.6f, z}, {2 * Half, 2.8f, 0.08f}, 0.03f);
        mesh.Box(Matt(0xD8DCE0), {0, 3.98f, middle}, {2.5f, 0.05f, length - 0.1f}, 0.02f);
        mesh.Box(Steel, {0, 1.22f, middle}, {2.48f, 0.12f, length - 0.1f});
        AddRoofBows(4.005f);
        AddRearDoors(Plastic(0xDADDE0), Plastic(shape.color));
    }

    void AddContainer() {
        const Look steel = Plastic(shape.color);
        const std::vector<float> ribs = Steps(0.32f - length / 2, length / 2 - 0.32f, 38);
        mesh.Box(steel, {0, 2.62f, middle}, {2.36f, 2.7f, length - 0.06f});
        for (float z : ribs)
            AddBead(mesh, steel, Facing({0, 3.97f, middle}, {0, 1, 0}), {{-1.05f, z}, {1.05f, z}}, 0.2f, 0.025f);
        for (float side : {-1.f, 1.f}) {
            for (float u : ribs) AddBead(mesh, steel, Side(side, 1.18f), {{u, 1.38f}, {u, 3.87f}}, 0.24f, 0.045f);
            for (float y : {1.32f, 3.93f}) mesh.Box(steel, {side * 1.18f, y, middle}, {0.13f, 0.15f, length}, 0.012f);
            for (float z : {TrailerFront - 0.08f, rear + 0.08f})
                mesh.Box(steel, {side * 1.17f, 2.62f, z}, {0.17f, 2.78f, 0.17f}, 0.012f);
            AddEmblem(mesh, shape.emblem, accent, steel, Side(side, 1.22f), {side * 4.5f, 2.65f}, 0.82f);
            AddLettering(mesh, shape, accent, Side(side, 1.22f), {-side * 0.9f, 2.85f}, {8, 0.9f});
        }
        AddRearDoors(steel, accent);
    }

    void AddLivestock() {
        mesh.Box(Dark, {0, 2.6f, middle}, {2.4f, 2.6f, length - 0.2f}, 0);
        mesh.Box(Alu, {0, 3.9f, middle}, {2 * Half, 0.2f, length}, 0.07f);
        mesh.Box(paint, {0, 2.58f, TrailerFront - 0.6f}, {2 * Half + 0.02f, 2.72f, 1.2f}, 0.08f);
        for (float side : {-1.f, 1.f}) {
            for (float floor : {1.22f, 2.52f}) {
                mesh.Box(floor < 2 ? paint : Alu, {side * 1.25f, floor + 0.35f, middle}, {0.04f, 0.7f, length - 0.05f},
                         0);
                for (float y : {0.87f, 1.1f})
                    mesh.Box(Alu, {side * 1.25f, floor + y, middle}, {0.035f, 0.1f, length - 0.05f}, 0);
            }
            for (float z : Steps(0, rear + 0.1f, 8)) mesh.Box(Alu, {side * 1.245f, 2.86f, z}, {0.07f, 1.9f, 0.09f}, 0);
            mesh.Text(accent, shape.title, Side(side), {0, 1.58f}, 0.42f);
            AddEmblem(mesh, shape.emblem, accent, Plastic(shape.color), Side(side, Half + 0.01f),
                      {side * (length / 2 - 0.6f), 2.9f}, 0.48f);
        }
        for (float z : Steps(-0.5f, rear + 1.2f, 5))
            mesh.Box(White, {0, 4.03f, z}, {0.7f, 0.08f, 0.6f}, 0.03f);  // vents
        AddRearDoors(Plastic(0xC4C8CC), Plastic(shape.color));
    }
};

}  // namespace

Mesh BuildVan(const TrailerShape& shape) { return Van(shape).Build(); }

}  // namespace content
