// The stretch of road in the world on which a photograph is taken.
#pragma once

#include "engine/object/Object.h"

namespace content {

struct Location {
    const char* cell;
    engine::Vec2 place;
    float heading;  // about that of the lane
};

/// Puts the cell's landscape on the stage. Answers points along the outer lane, from the one nearest to the place on.
std::vector<engine::Vec3> PutLocation(engine::Object& stage, const Location& location);

}  // namespace content
