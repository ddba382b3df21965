// The short trips that every rig has to make somewhere: out of each gate of a cell, into each yard, through each
// roundabout.
#pragma once

#include "game/world/GroundPose.h"
#include "stories/driving/Itinerary.h"

namespace stories {

struct Trip {
    std::string kind, place;  // "into-depot", "Bern"
    game::GroundPose start;
    Vec3 goal;
    float near = 15;   // m from the goal at which it is over
    float far = 1e9f;  // or from the start

    bool IsOverAt(Vec3 front) const {
        return glm::distance(front, goal) < near || glm::distance(front, start.position) > far;
    }
};

/// In the cell that is loaded. Where several roads lead there or away, the dice choose.
std::vector<Trip> TripsHere(Random& dice);

}  // namespace stories
