// The ways into the garage's screens, and what the shown truck looks like.
#pragma once

#include "stories/Robot.h"

namespace stories {

// These begin in the hub.
Routine OpenMyTrucks(Robot& robot);
Routine OpenPartsShop(Robot& robot);
Routine OpenShowroom(Robot& robot);

/// From the shop's categories into that one, on its parts, and back.
Routine TryOn(Robot& robot, std::string categoryButton, std::vector<std::string> taps);
Routine BackToCategories(Robot& robot);

/// All that can be seen of its parts, read from its objects and materials.
std::string LookOfTruck();

}  // namespace stories
