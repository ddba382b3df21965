#include "content/world/models/roads/Train.h"

namespace content::world {
namespace {

constexpr float CarLength = 14.4f, Floor = 1.25f;
const Look Grime{Hex(0x2A2624), Made::Matt};

Look Enamel(uint32_t colour) { return {Hex(colour), Made::Plastic}; }

// All cars have their middle at the origin.
void Underframe(Prop& car) {
    car.Block(Grime, {0, 0.9f, 0}, {2.6f, Floor - 0.9f, CarLength - 1});
    for (float end : {-1.f, 1.f}) {
        car.Block(Grime, {0, 0.42f, end * 4.6f}, {2.1f, 0.32f, 2.3f});
        for (float axle : {3.7f, 5.5f}) car.Roller(Steel, {0, 0.6f, end * axle}, 0.46f, 1.62f, 10);
        for (float x : {-0.87f, 0.87f}) car.Beam(Steel, {x, 1.06f, end * 6.6f}, {x, 1.06f, end * CarLength / 2}, 0.3f);
    }
}

void Locomotive(Prop& car) {
    const Line2 body{{-6.7f, Floor}, {-6.8f, 2.5f}, {-6.1f, 3.9f}, {6.1f, 3.9f}, {6.8f, 2.5f}, {6.7f, Floor}};
    car.mesh.Prism(SignalRed, body, -1.45f, 1.45f, 0.14f);
    car.Block(Whitewash, {0, 1.95f, 0}, {2.93f, 0.22f, 13.3f});
    car.Block(Cement, {0, 3.88f, 0}, {2.2f, 0.3f, 9.6f}, 0.1f);
    car.Block(Grime, {0, 0.4f, 0}, {2.4f, 0.6f, 4.2f});
    for (float end : {-1.f, 1.f}) {
        car.Face(DarkGlass,
                 {{-1.2f, 2.75f, end * 6.69f},
                  {1.2f, 2.75f, end * 6.69f},
                  {1.2f, 3.65f, end * 6.24f},
                  {-1.2f, 3.65f, end * 6.24f}},
                 {0, 0, end});
        for (float x : {-1.f, 1.f}) car.Plate(DarkGlass, {x * 1.46f, 3.15f, end * 5.3f}, {1.1f, 0.75f}, {x, 0, 0});
    }
    for (float x : {-1.f, 1.f}) {
        car.Disc({Hex(0xFFF2D8), Made::Spark}, {x * 0.95f, 1.65f, -6.78f}, 0.15f, {0, 0, -1});
        for (float z : {-2.6f, 0.f, 2.6f}) car.Plate(Grime, {x * 1.46f, 3.1f, z}, {2, 0.85f}, {x, 0, 0});
    }
}

void Container(Prop& car, uint32_t colour) {
    car.Block(Enamel(colour), {0, Floor, 0}, {2.4f, 2.6f, 12.2f}, 0.04f);
    for (float z : Steps(-5.8f, 5.8f, 14))
        car.Block({Hex(colour) * 0.7f, Made::Plastic}, {0, Floor + 0.15f, z}, {2.46f, 2.3f, 0.16f});
}

void Tank(Prop& car) {
    car.mesh.Lathe(Enamel(0xB8BAB6),
                   {{6.3f, 0}, {6.1f, 0.9f}, {5.6f, 1.35f}, {-5.6f, 1.35f}, {-6.1f, 0.9f}, {-6.3f, 0}}, 16,
                   At({0, Floor + 1.4f, 0}, 90));
    car.Column(Grime, {0, Floor + 2.6f, 0}, {{0.45f, 0}, {0.45f, 0.4f}, {0, 0.45f}}, 8);
    car.Block(HouseOrange, {0, Floor + 1.25f, 0}, {2.72f, 0.3f, 11});
    for (float z : {-4.4f, 4.4f}) car.Block(Grime, {0, Floor, z}, {2.3f, 0.7f, 0.7f});
}

void Timber(Prop& car) {
    for (float z : {-3.2f, 3.2f}) {
        for (int log = 0; log < 9; log++) {
            const Vec3 middle(0.74f * float(log % 3 - 1), Floor + 0.37f + 0.7f * float(log / 3),
                              z + 0.12f * float(log % 4));
            car.mesh.Tube({Wood.color * (0.8f + 0.2f * float(log % 4)), Made::Matt},
                          {middle - Vec3(0, 0, 2.8f), middle + Vec3(0, 0, 2.8f)}, 0.38f, 7);
        }
        for (Vec2 stake : {Vec2(-1, -1), Vec2(-1, 1), Vec2(1, -1), Vec2(1, 1)})
            car.Block(Grime, {1.22f * stake.x, Floor, z + 1.8f * stake.y}, {0.12f, 2.4f, 0.14f});
    }
}

}  // namespace

Prop GoodsTrain() {
    const std::function<void(Prop&)> cars[] = {Locomotive, [](Prop& car) { Container(car, 0x1F4476); }, Tank, Timber,
                                               [](Prop& car) { Container(car, 0xB08A2A); }};
    Prop train;
    float length = 0;
    for (const auto& build : cars) {
        Prop car;
        Underframe(car);
        build(car);
        train.Add(car, At({0, 0, length + CarLength / 2}));
        length += CarLength;
    }
    train.Obstacle({0, 0.3f, length / 2}, {2.9f, 3.7f, length});
    return train;
}

}  // namespace content::world
