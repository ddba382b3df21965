// A city as a painter of postcards sees it: its landmarks moved together, before its houses, towers and hills.
#pragma once

#include "content/kit/Mesh.h"
#include "content/postcards/Motifs.h"
#include "content/world/map/WorldMap.h"

namespace content::world {

/// The best known landmark stands at the origin, and is seen from +z. Water lies at height 0.
struct Scenery {
    Mesh buildings, plants, ground, water;
    vec3 eye{0}, target{0};
    float fieldOfView = 36;
    float hand = 1;  // the side from which it is seen
};

Scenery SetScenery(const Place& city, const Motif& motif);

}  // namespace content::world
