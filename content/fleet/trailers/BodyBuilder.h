// What the builders of all kinds of trailer body work with.
#pragma once

#include "content/fleet/Palette.h"
#include "content/fleet/trailers/TrailerShape.h"

namespace content {

struct BodyBuilder {
    static constexpr float Half = 1.275f;  // of a closed body's width

    explicit BodyBuilder(const TrailerShape& shape) : shape(shape) {}

    // (0, 0) is the ground below the middle of the trailer.
    Surface Side(float side, float x = Half) const { return Facing({side * x, 0, middle}, {side, 0, 0}); }
    Surface Back(float behind = 0) const { return Facing({0, 0, rear - behind}, {0, 0, -1}); }

    const TrailerShape& shape;
    const float rear = RunningGearOf(shape.body).rear;
    const float length = TrailerFront - rear;
    const float middle = (TrailerFront + rear) / 2;
    Look paint = palette::Lacquer(shape.color);
    Look accent = palette::Plastic(shape.accent);
    Mesh mesh;
};

}  // namespace content
