// What the builders of all kinds of trailer body work with.
#pragma once

#include "content/fleet/Palette.h"
#include "content/fleet/trailers/TrailerShape.h"

namespace content {

struct BodyBuilder {
    explicit BodyBuilder(const TrailerShape& shape) : shape(shape) {}

    const TrailerShape& shape;
    const float rear = RunningGearOf(shape.body).rear;
    const float length = TrailerFront - rear;
    const float middle = (TrailerFront + rear) / 2;
    Look paint = palette::Lacquer(shape.color);
    Look accent = palette::Plastic(shape.accent);
    Mesh mesh;
};

}  // namespace content
