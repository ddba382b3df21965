// A city as a painter of postcards sees it: its landmarks moved together, before its houses, towers and hills.
#pragma once

#include <optional>

#include "content/kit/Mesh.h"
#include "content/postcards/Motifs.h"
#include "content/world/map/WorldMap.h"

namespace content::world {

/// The best known landmark stands at the origin, and is seen from +z.
struct Scenery {
    Mesh buildings, plants, ground;
    std::optional<vec3> waterline;  // all before it is water, which has no mesh
    vec3 eye{0}, target{0};
    float fieldOfView = 36;
    float hand = 1;  // the side from which it is seen
};

Scenery SetScenery(const Place& city, const Motif& motif);

}  // namespace content::world
