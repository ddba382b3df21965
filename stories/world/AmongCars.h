// What the stories of the open road share.
#pragma once

#include "game/cameras/VantCameraType.h"
#include "game/world/GroundPose.h"
#include "stories/Story.h"

namespace stories {

/// Stands the rig there, at rest, among new cars that are yet to come.
Routine SetDown(game::SerializeVector2Int cell, game::GroundPose place);
/// Stands the rig on the outer lane that passes nearest to that point of the map with about this heading.
Routine JoinLane(Vec2 place, float degrees);
/// Drives lawfully towards the goal, and leaves the truck rolling as soon as `until` holds.
Routine Cruise(Robot& robot, Vec3 goal, std::function<bool()> until);
/// Taps the camera button until that view is shown.
Routine LookThrough(Robot& robot, game::VantCameraType view);
/// Those that the camera sees between these distances from the truck.
int CarsInView(float from, float to);

}  // namespace stories
