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
    Way request;             // through a junction at which it has long waited for a gap
    bool hasClaim = false;   // the others keep off its intent: it is turning into their lanes, tail and all
    bool isCar = true;       // else it is the player's: truck, trailer or driver
    bool isOnFoot = false;   // the player's driver
    bool isQueuing = false;  // it stands for a reason that will pass, or behind somebody who does
    bool wantsToReverse = false;
    float waitedFor = 0;  // seconds that it has stood without such a reason since it was last under way

    /// Another user, who may be gone by now, and whether it is that one's body or only its right of way that counts.
    struct Other {
        const RoadUser* user = nullptr;
        bool isBody = false;
    };
    Other waitsFor;  // while it stands
    bool isLetThrough =
        false;  // to undo a ring of cars that all wait for each other: none that stands has rights over it
};

}  // namespace game
