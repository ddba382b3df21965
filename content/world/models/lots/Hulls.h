// The hull that all ships share, from the fishing boat to the ferry.
#pragma once

#include "content/world/models/Prop.h"

namespace content::world {

/// It lies along z with its stern at z = 0 and its waterline at y = 0.
struct HullShape {
    float length, halfBeam;
    float deck;   // above the water
    float sheer;  // by which the bow is higher
    Look sides, deckLook;

    float HalfBeamAt(float z) const;
    float DeckAt(float z) const;
};

void AddHull(Prop& prop, const HullShape& hull);

}  // namespace content::world
