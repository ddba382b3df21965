// What there is to see beside the open road, and where in the world.
#pragma once

#include <span>

#include "content/world/plan/Plane.h"

namespace content::world {

struct SightKind {
    enum class Layout {
        Alone,
        Row,      // away from the road and along it
        Flock,    // strewn
        Paddock,  // strewn inside a fence
        Farm,     // beside a house and a barn
        Facing,   // at the roadside, towards the drivers
        Afloat,   // on the nearest water
        Aloft,
    };
    static constexpr uint32_t Loud = 0, LocalWalls = 1;  // in place of a colour

    std::string_view model;
    /// Biomes, special roads, countries or "coast"; words between blanks. None: all but special roads.
    std::string_view where{};
    float weight = 1;  // against the others that fit there
    Vec2 away{0};      // the least and the most metres from the road to its near side
    Vec2 half{0};      // of what one of them covers
    uint32_t colour = Loud;
    Layout layout = Layout::Alone;
    int count = 1;
    float footing = 0.5f;  // metres that the ground may rise and fall under it
};

std::span<const SightKind> SightKinds();

}  // namespace content::world
