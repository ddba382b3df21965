// What comes between a camera and the truck that it follows.
#pragma once

#include "engine/object/Maths.h"

namespace game {

/// The share of the way to a camera's place that houses and hills leave free, with so much room behind it and on both
/// sides. A pole or a trunk is no obstacle.
float RoomyShare(Vec3 from, Vec3 place, float room);

}  // namespace game
