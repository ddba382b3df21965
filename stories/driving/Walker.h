// The robot on foot: two fingers on the sticks.
#pragma once

#include "stories/Robot.h"

namespace stories {

/// The driver's body, or null while he sits in the truck.
Object* WalkingDriver();
/// Round whatever stands in the way. It also ends when he gets in, or a screen covers the sticks.
Routine Walk(Robot& robot, Vec3 to, Target step);

}  // namespace stories
