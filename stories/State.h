// Where the player is and what they have, in words.
#pragma once

#include "stories/Robot.h"

namespace stories {

/// Cell, pose, speed, fuel, needs, mission, and the balances of cache and backend, one a line.
Task<std::string> DescribeState(Robot& robot);

}  // namespace stories
