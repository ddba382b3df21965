// How far it is by road.
#pragma once

#include "engine/object/Maths.h"

namespace game::KMFinderHelper {

/// Between two points of the route mesh, in metres as the player is told them: always whole kilometres, and 0 where
/// there is no way.
int GetRemainingKm(engine::Vec3 current, engine::Vec3 target);

}  // namespace game::KMFinderHelper
