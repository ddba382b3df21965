// The beginning of every story about a new player.
#pragma once

#include "stories/Robot.h"

namespace stories {

/// From the splash of a fresh device, past privacy and age, until that button of the log-in has been tapped.
Routine LogInFirstTime(Robot& robot, std::string button = "loginGuest");

}  // namespace stories
