// Vehicles that only stand about. There are hundreds in a town, so they have few triangles.
#include "content/world/models/Prop.h"

namespace content::world {
namespace {

void Axle(Prop& prop, float z, float radius, float track, float width = 0.24f) {
    for (float hand : {-1.f, 1.f}) {
        prop.Roller(Tyre, {hand * track / 2, radius, z}, radius, width, 10);
        if (prop.IsNear())
            prop.Disc(Galvanised, {hand * (track + width + 0.02f) / 2, radius, z}, radius * 0.58f, {hand, 0, 0});
    }
}

void Lamps(Prop& prop, float height, float halfLength) {
    for (float x : {-0.62f, 0.62f}) {
        prop.Plate(Whitewash, {x, height, halfLength + 0.01f}, {0.36f, 0.13f});
        prop.Plate(SignalRed, {x, height + 0.08f, -halfLength - 0.01f}, {0.36f, 0.13f}, {0, 0, -1});
    }
}

void CarBody(Prop& prop, const Look& paint) {
    const float bevel = prop.IsNear() ? 0.07f : 0;
    prop.mesh.Prism(paint, {{-2.15f, 0.26f}, {2.15f, 0.26f}, {2.15f, 0.74f}, {1.05f, 0.95f}, {-2.15f, 0.98f}}, -0.88f,
                    0.88f, bevel);
    prop.Taper(DarkGlass, {0, 0.94f, -0.42f}, {1.64f, 3}, {1.36f, 1.7f}, 0.47f);
    prop.Taper(paint, {0, 1.41f, -0.42f}, {1.38f, 1.74f}, {1.2f, 1.4f}, 0.06f);
    prop.Obstacle({0, 0, 0}, {1.75f, 1.4f, 4.3f});
    if (prop.IsNear()) Lamps(prop, 0.62f, 2.15f);
    for (float z : {-1.35f, 1.35f}) Axle(prop, z, 0.33f, 1.56f);
}

void PoliceCar(Prop& prop) {
    const Look blue{Hex(0x1D4F9C), Made::Plastic};
    CarBody(prop, Whitewash);
    prop.Block({Hex(0x2A6AFF), Made::Screen}, {0, 1.47f, -0.3f}, {1.1f, 0.12f, 0.25f});
    for (float hand : {-1.f, 1.f}) {
        prop.Plate(blue, {hand * 0.89f, 0.66f, 0}, {1.9f, 0.34f}, {hand, 0, 0});
        prop.Words(Whitewash, "POLICE", {hand * 0.88f, 0.66f, 0}, 0.2f, {hand, 0, 0});
    }
}

void Van(Prop& prop) {
    prop.mesh.Prism(Painted, {{-2.5f, 0.32f}, {2.5f, 0.32f}, {2.5f, 1.05f}, {1.5f, 2.2f}, {-2.5f, 2.25f}}, -0.95f,
                    0.95f, prop.IsNear() ? 0.08f : 0);
    prop.mesh.Prism(DarkGlass, {{0.7f, 1.3f}, {2.32f, 1.3f}, {1.7f, 2}, {0.7f, 2}}, -0.96f, 0.96f, 0);
    prop.Obstacle({0, 0, 0}, {1.9f, 2.2f, 5});
    Lamps(prop, 0.85f, 2.5f);
    for (float z : {-1.5f, 1.6f}) Axle(prop, z, 0.36f, 1.7f);
}

// Its king pin is at the origin.
void ParkedTrailer(Prop& prop) {
    prop.Block(Painted, {0, 1.2f, -5.5f}, {2.5f, 2.75f, 13.4f}, 0.04f);
    prop.Block(Whitewash, {0, 3.95f, -5.5f}, {2.52f, 0.06f, 13.42f});
    prop.Obstacle({0, 0, -5.5f}, {2.5f, 4, 13.4f});
    prop.Block(Steel, {0, 0.6f, -7}, {1.1f, 0.6f, 10});
    for (float z : {-7.6f, -8.9f, -10.2f}) Axle(prop, z, 0.5f, 2.1f, 0.36f);
    for (float hand : {-1.f, 1.f}) {
        prop.Block(Steel, {hand * 0.8f, 0, -2.4f}, {0.14f, 1.2f, 0.14f});
        prop.Plate(Whitewash, {hand * 1.26f, 1.7f, -5.5f}, {13, 0.22f}, {hand, 0, 0});
    }
}

void Forklift(Prop& prop) {
    prop.Wall(Warning, {0, 0.25f, -0.2f}, {1.2f, 0.85f, 2}, 0.08f);
    prop.Block(Steel, {0, 2.1f, 0}, {1.1f, 0.06f, 1.3f});
    for (float x : {-0.45f, 0.45f}) {
        prop.Block(Steel, {x, 0.1f, 0.9f}, {0.1f, 2.5f, 0.14f});
        prop.Block(Steel, {x, 0.1f, 1.5f}, {0.12f, 0.05f, 1.2f});
        prop.Beam(Steel, {x, 1, -0.65f}, {x, 2.1f, -0.6f}, 0.06f);
    }
    for (float z : {-0.8f, 0.5f}) Axle(prop, z, 0.3f, 1.1f);
}

void Tractor(Prop& prop) {
    const Look green{Hex(0x2F6B35), Made::Plastic};
    prop.Wall(green, {0, 0.7f, 0.5f}, {0.95f, 0.9f, 3}, 0.1f);
    prop.Taper(DarkGlass, {0, 1.5f, -0.6f}, {1.4f, 1.5f}, {1.25f, 1.2f}, 1.1f);
    prop.Block(Whitewash, {0, 2.6f, -0.6f}, {1.45f, 0.12f, 1.5f});
    prop.Beam(Steel, {0.4f, 1.5f, 0.6f}, {0.4f, 2.7f, 0.6f}, 0.08f);
    Axle(prop, -0.7f, 0.85f, 1.7f, 0.5f);
    Axle(prop, 1.5f, 0.55f, 1.5f, 0.36f);
}

}  // namespace

PropRecipes VehicleProps() {
    return {{"car", 0, [](Prop& prop) { CarBody(prop, Painted); }},
            {"police car", 1, PoliceCar},
            {"van", 0, Van},
            {"parked trailer", 2, ParkedTrailer},
            {"forklift", 0, Forklift},
            {"tractor", 1, Tractor}};
}

}  // namespace content::world
