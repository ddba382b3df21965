// Whoever is on the road, as the others see them.
#pragma once

#include "game/world/traffic/Course.h"

namespace game {

/// A rectangle on the ground.
struct Footprint {
    /// Metres to its edge, 0 within. What lies on a bridge above it is far away.
    float DistanceTo(Vec3 point) const;
    bool Overlaps(const Footprint& other, float margin = 0) const;
    Vec3 Right() const { return {ahead.z, 0, -ahead.x}; }

    Vec3 middle{0};
    Vec3 ahead = Axis::Forward;  // of length 1
    float halfWidth = 0, halfLength = 0;
};

struct RoadUser {
    float Speed() const { return glm::length(velocity); }

    Footprint body;
    Vec3 velocity{0};
    Way intent;              // where it will be within the next seconds, from its front on
    bool hasClaim = false;   // the others keep off its intent: it is turning across their lanes
    bool isCar = true;       // else it is the player's: truck, trailer or driver
    bool isQueuing = false;  // it stands for a reason that will pass, or behind somebody who does
};

}  // namespace game
