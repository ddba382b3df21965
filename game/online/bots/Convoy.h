// What keeps the rigs of a room together: the route that all of them take, and where on it each is.
#pragma once

#include "engine/object/Maths.h"

namespace engine {
class Object;
}

namespace game::Convoy {

using namespace engine;

/// Where the route leads within so many metres from a place on, for who comes there with that heading; level. Zero
/// without a route.
Vec3 RouteFrom(glm::ivec2 cell, Vec3 place, Vec3 heading, float metres);
/// The metres ahead of the player that are the place of the nearest rig there (0), the next one (1) and so on.
constexpr float PlaceAhead(int rank) { return 150 + 45 * float(rank); }
/// The metres by which that truck is ahead of the player's on the route; < 0 behind it.
float LeadOf(glm::ivec2 cell, const Object& truck);

}  // namespace game::Convoy
