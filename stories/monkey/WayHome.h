// The way out of wherever a player has got to.
#pragma once

#include "stories/Robot.h"

namespace stories {

/// The hub or the controls of a drive are within reach.
bool IsAtHome(const Robot& robot);
/// The control's name says that it closes something or leads back.
bool LeadsOut(std::string_view address);
/// By the back key and whatever else the screens offer. It is a Miss if none of that helps, if a cover stays, or if
/// the truck is held, or lies on its side or below the ground, though its driver could set off.
Routine GoHome(Robot& robot, std::source_location place = std::source_location::current());

}  // namespace stories
