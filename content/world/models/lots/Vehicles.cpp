// Vehicles that only stand about. There are hundreds in a town, so they have few triangles.
#include "content/world/models/lots/Fittings.h"

namespace content::world {
namespace {

const Look HeadLamp{Hex(0xC8D2D8), Made::Chrome}, TailLamp{Hex(0x8E1014), Made::Plastic};

struct CarShape {
    float halfLength, halfWidth, belt, roof;  // the belt is the height of the windows' lower edge
    Vec2 cabinFoot, cabinTop;                 // z of its back and of its front
    int sideWindows;
    float wheel = 0.33f;
    float glassFrom = -FarAway;  // behind this z its sides are closed
};
constexpr CarShape Saloon{2.3f, 0.9f, 0.94f, 1.43f, {-1.65f, 1.1f}, {-0.95f, 0.28f}, 2};
constexpr CarShape Hatchback{1.98f, 0.87f, 0.95f, 1.47f, {-1.86f, 1}, {-1.4f, 0.2f}, 2, 0.31f};
constexpr CarShape Estate{2.3f, 0.93f, 1.08f, 1.66f, {-2.2f, 1.05f}, {-1.85f, 0.35f}, 3, 0.37f};
constexpr CarShape Van{2.55f, 0.98f, 1.22f, 2.25f, {-2.5f, 1.8f}, {-2.42f, 1}, 1, 0.35f, 0.25f};

// Cuts across the body, from the tail to the nose: it narrows and drops at both ends.
void Body(Prop& prop, const CarShape& car, const Look& paint) {
    struct Cut {
        float z, width, top, bottom;
    };
    const float end = car.halfLength;
    std::vector<Cut> cuts{{-end, 0.86f, car.belt - 0.1f, 0.36f},
                          {car.cabinFoot.y, 1, car.belt, 0.2f},
                          {end, 0.8f, car.belt - 0.24f, 0.26f}};
    cuts.insert(cuts.begin() + 1, {std::min(0.25f - end, car.cabinFoot.x + 0.1f), 1, car.belt + 0.02f, 0.24f});
    if (prop.IsNear()) cuts.insert(cuts.end() - 1, {end - 0.35f, 0.98f, car.belt - 0.12f, 0.2f});
    std::vector<Line3> rings;
    for (const Cut& cut : cuts) {
        const float x = car.halfWidth * cut.width;
        Line3 half{{x, cut.bottom, cut.z}, {x * 0.92f, cut.top, cut.z}};
        if (prop.IsNear()) half = {half[0], {x, cut.top - 0.14f, cut.z}, half[1], {x * 0.55f, cut.top + 0.04f, cut.z}};
        Line3& ring = rings.emplace_back(half);
        for (auto point = half.rbegin(); point != half.rend(); ++point) ring.push_back(*point * Vec3(-1, 1, 1));
    }
    prop.mesh.Loft(paint, rings);
}

// A painted frustum with panes laid on it, so that pillars remain between them.
void Cabin(Prop& prop, const CarShape& car, const Look& paint) {
    const float low = car.halfWidth * 0.92f, high = low - 0.17f, top = car.roof - 0.05f;
    // `along` runs from the back to the front, `up` from the belt to the roof.
    const auto at = [&](float hand, float along, float up) {
        const Vec2 ends = mix(car.cabinFoot, car.cabinTop, up);
        return Vec3(hand * glm::mix(low, high, up), glm::mix(car.belt - 0.01f, top, up),
                    glm::mix(ends.x, ends.y, along));
    };
    const bool closed = car.glassFrom > -FarAway;
    const float head = closed ? 0.72f : 0.93f;
    for (float hand : Hands) {
        const Vec3 out(hand * 0.012f, 0, 0), end(0, 0.008f, hand * 0.012f);
        const float along = (hand + 1) / 2;
        prop.Face(paint, {at(hand, 0, 0), at(hand, 1, 0), at(hand, 1, 1), at(hand, 0, 1)}, out);
        prop.Face(paint, {at(-1, along, 0), at(1, along, 0), at(1, along, 1), at(-1, along, 1)}, end);
        prop.Face(DarkGlass,
                  {at(-0.9f, along, 0.12f) + end, at(0.9f, along, 0.12f) + end, at(0.9f, along, head) + end,
                   at(-0.9f, along, head) + end},
                  end);
        const int panes = prop.IsNear() ? car.sideWindows : 1;
        const float first = closed ? (car.glassFrom - car.cabinFoot.x) / (car.cabinFoot.y - car.cabinFoot.x) : 0.09f;
        for (int pane = 0; pane < panes; pane++) {
            const float from = glm::mix(first, 0.99f, float(pane) / float(panes)),
                        to = glm::mix(first, 0.99f, float(pane + 1) / float(panes)) - 0.03f;
            prop.Face(DarkGlass,
                      {at(hand, from, 0.08f) + out, at(hand, to, 0.08f) + out, at(hand, to, head) + out,
                       at(hand, from, head) + out},
                      out);
            if (!prop.IsNear() || pane + 2 < panes) continue;
            const Vec3 door(hand * (car.halfWidth + 0.004f), car.belt / 2 + 0.05f, at(hand, from, 0).z);
            prop.Plate(Soot, door, {0.015f, car.belt - 0.4f}, {hand, 0, 0});
            prop.Plate(Galvanised, {door.x, car.belt - 0.19f, door.z + 0.2f}, {0.17f, 0.035f}, {hand, 0, 0});
        }
        if (prop.IsNear())
            prop.Block(paint, {hand * (low + 0.13f), car.belt + 0.04f, car.cabinFoot.y - 0.3f}, {0.2f, 0.12f, 0.09f});
    }
    const Vec2 roof(2 * high, car.cabinTop.y - car.cabinTop.x);
    const Vec3 middle(0, top, (car.cabinTop.x + car.cabinTop.y) / 2);
    prop.IsNear() ? prop.Taper(paint, middle, roof, roof - 0.3f, 0.05f) : prop.Plate(paint, middle, roof, Up);
}

void Ends(Prop& prop, const CarShape& car) {
    const float end = car.halfLength + 0.006f, nose = car.belt - 0.24f;
    for (float hand : Hands) {
        prop.Plate(HeadLamp, {hand * car.halfWidth * 0.56f, nose - 0.08f, end}, {0.34f, 0.12f});
        prop.Plate(TailLamp, {hand * car.halfWidth * 0.58f, car.belt - 0.21f, -end}, {0.42f, 0.14f}, -Ahead);
        if (!prop.IsNear()) continue;
        prop.Plate(Soot, {0, hand > 0 ? 0.35f : 0.43f, hand * end}, {car.halfWidth * 1.5f, 0.13f}, {0, 0, hand});
        prop.Plate(Whitewash, {0, hand > 0 ? 0.43f : 0.62f, hand * (end + 0.008f)}, {0.5f, 0.11f}, {0, 0, hand});
    }
    if (prop.IsNear()) prop.Plate(Soot, {0, nose - 0.09f, end}, {0.6f, 0.13f});
}

void Car(Prop& prop, const CarShape& car, const Look& paint = Painted) {
    Body(prop, car, paint);
    Cabin(prop, car, paint);
    prop.Obstacle({0, 0, 0}, {2 * car.halfWidth, car.roof, 2 * car.halfLength});
    if (prop.IsFar()) return;
    Ends(prop, car);
    for (float z : {0.85f - car.halfLength, car.halfLength - 0.85f}) {
        if (prop.IsNear()) Axle(prop, z, car.wheel, 2 * car.halfWidth - 0.18f, 0.22f);
        for (float hand : Hands) {
            // From near by it is the wheel's arch, from further away the wheel.
            const auto first = uint32_t(prop.mesh.Mark());
            const float radius = car.wheel + (prop.IsNear() ? 0.06f : 0.02f);
            for (Vec2 point :
                 prop.IsNear() ? Arc({z, car.wheel}, radius, -18, 198, 7) : Circle({z, car.wheel}, radius, 6))
                prop.mesh.Point({hand * (car.halfWidth + 0.008f), point.y, point.x}, {hand, 0, 0}, Soot);
            for (uint32_t i = first + 2; i < prop.mesh.Mark(); i++) prop.mesh.Triangle(first, i - 1, i);
        }
    }
    Shade(prop, {0, 0, 0}, {2 * car.halfWidth, 2 * car.halfLength});
}

void PoliceCar(Prop& prop) {
    const Look blue{Hex(0x1D4F9C), Made::Plastic};
    Car(prop, Saloon, Whitewash);
    prop.Block({Hex(0x2A6AFF), Made::Screen}, {0, Saloon.roof, -0.3f}, {1.1f, 0.12f, 0.25f});
    for (float hand : Hands) {
        prop.Plate(blue, {hand * 0.912f, 0.56f, 0}, {2, 0.34f}, {hand, 0, 0});
        prop.Words(Whitewash, "POLICE", {hand * 0.9f, 0.56f, 0}, 0.2f, {hand, 0, 0});
    }
}

// A trailer's king pin is at the origin.
void Chassis(Prop& prop, bool onLegs) {
    prop.Block(Steel, {0, 1.1f, -5.4f}, {2.46f, 0.2f, 13.4f});
    prop.Block(Soot, {0, 0.55f, -8.6f}, {1.7f, 0.55f, 5});
    prop.Obstacle({0, 0, -5.4f}, {2.5f, 4, 13.4f});
    if (prop.IsFar()) return;
    for (float z : {-7.6f, -8.9f, -10.2f}) Axle(prop, z, 0.51f, 2.1f, 0.38f);
    prop.Block(Steel, {0, 0.55f, -12}, {2.4f, 0.3f, 0.12f});
    for (float hand : Hands) {
        if (onLegs) prop.Block(Steel, {hand * 0.8f, 0, -2.4f}, {0.16f, 1.1f, 0.16f});
        if (!prop.IsNear()) continue;
        prop.Plate(TailLamp, {hand * 0.9f, 0.72f, -12.07f}, {0.5f, 0.16f}, -Ahead);
        prop.Block(Galvanised, {hand * 1.2f, 0.6f, -4.9f}, {0.05f, 0.14f, 3.8f});
        prop.Block(Soot, {hand * 1.05f, 0.3f, -10.85f}, {0.42f, 0.8f, 0.04f});
    }
    Shade(prop, {0, 0, -6.4f}, {2.4f, 11});
}

void BoxBody(Prop& prop) {
    prop.Block(Plaster, {0, 1.3f, -5.4f}, {2.5f, 2.62f, 13.4f});
    prop.Block(OffWhite, {0, 3.92f, -5.4f}, {2.54f, 0.08f, 13.44f});
    if (prop.IsFar()) return;
    for (float hand : Hands) {
        const float x = hand * 1.275f;
        prop.Face(OffWhite, {{x, 1.75f, 1.3f}, {x, 2.05f, 1.3f}, {x, 2.05f, -7}, {x, 1.75f, -7.3f}}, {hand, 0, 0});
        prop.Face(OffWhite, {{x, 1.75f, -7.3f}, {x, 2.05f, -7}, {x, 3.9f, -9}, {x, 3.9f, -10.2f}}, {hand, 0, 0});
        Ribs(prop, Plaster, {hand * 1.25f, 1.5f, -5.4f}, {13, 0.4f}, {hand, 0, 0}, 0.8f);
        prop.Plate(OffWhite, {hand * 0.61f, 2.6f, -12.12f}, {1.18f, 2.5f}, -Ahead);
    }
    Ribs(prop, Steel, {0, 2.6f, -12.13f}, {1.2f, 2.5f}, -Ahead, 0.3f);
    prop.Block(OffWhite, {0, 2.5f, 1.4f}, {1.7f, 1.2f, 0.25f});
}

void TankBody(Prop& prop) {
    Drum(prop, Galvanised, {0, 2.4f, -5.4f}, 1.2f, 13);
    for (float hand : Hands) prop.Plate(Painted, {hand * 1.22f, 2.4f, -5.4f}, {11, 0.45f}, {hand, 0, 0});
    for (float z : {-2.f, -5.4f, -8.8f}) prop.Block(Steel, {0, 3.5f, z}, {0.7f, 0.25f, 0.7f});
}

void Trailer(Prop& prop, const std::function<void(Prop&)>& body) {
    Chassis(prop, true);
    body(prop);
}

// A cab-over tractor under a box trailer, whose king pin is at the origin.
void Rig(Prop& prop) {
    Chassis(prop, false);
    const size_t first = prop.mesh.Mark();
    BoxBody(prop);
    Repaint(prop, first, 0x8E979C);
    prop.mesh.Prism(Painted, {{2.2f, 0.95f}, {4.45f, 0.95f}, {4.45f, 2}, {4.3f, 3}, {3.7f, 3.75f}, {2.2f, 3.85f}},
                    -1.22f, 1.22f, prop.IsNear() ? 0.12f : 0);
    prop.Block(Soot, {0, 0.45f, 1.7f}, {1.9f, 0.6f, 5.2f});
    prop.Block(Steel, {0, 0.3f, 4.15f}, {2.44f, 0.66f, 0.66f});
    prop.Face(DarkGlass,
              {{-1.08f, 2.08f, 4.455f}, {1.08f, 2.08f, 4.455f}, {1.05f, 2.92f, 4.33f}, {-1.05f, 2.92f, 4.33f}}, Ahead);
    prop.Obstacle({0, 0, 2.9f}, {2.5f, 3.8f, 3.2f});
    if (prop.IsFar()) return;
    prop.Plate(Soot, {0, 1.4f, 4.465f}, {1.6f, 0.8f});
    Slats(prop, Toned(Galvanised, 2), {0, 1.4f, 4.465f}, {1.6f, 0.8f}, Ahead, 0.2f);
    prop.Block(Soot, {0, 2.95f, 4.4f}, {2.3f, 0.12f, 0.3f});
    for (float z : {-0.5f, 3.15f}) Axle(prop, z, 0.52f, 2.12f, 0.38f);
    for (float hand : Hands) {
        prop.Plate(DarkGlass, {hand * 1.235f, 2.48f, 3.65f}, {1, 0.72f}, {hand, 0, 0});
        prop.Plate(HeadLamp, {hand * 0.9f, 0.72f, 4.49f}, {0.44f, 0.2f});
        prop.Block(Galvanised, {hand * 0.9f, 0.35f, 1.3f}, {0.62f, 0.62f, 1.9f}, 0.12f);
        prop.Block(Soot, {hand * 1.42f, 2.15f, 4.2f}, {0.22f, 0.65f, 0.12f});
    }
    Shade(prop, {0, 0, 1.7f}, {2.4f, 5.4f});
}

}  // namespace

PropRecipes VehicleProps() {
    const auto car = [](const CarShape& shape) { return [&shape](Prop& prop) { Car(prop, shape); }; };
    const auto trailer = [](std::function<void(Prop&)> body) { return [body](Prop& prop) { Trailer(prop, body); }; };
    return {{"car", 0, car(Saloon)},
            {"hatchback", 0, car(Hatchback)},
            {"estate car", 0, car(Estate)},
            {"van", 0, car(Van)},
            {"police car", 1, PoliceCar},
            {"parked trailer", 2, trailer(BoxBody)},
            {"parked tanker", 2, trailer(TankBody)},
            {"timber trailer", 2, trailer([](Prop& prop) { Include(prop, "trunks", {0, 1.3f, -5.4f}); })},
            {"parked rig", 2, Rig}};
}

}  // namespace content::world
