// What must be quiet while a driver just sits at the wheel or stands beside the truck. Whatever a pause, a stop, a tow
// or a ferry has left behind shows then.
#pragma once

#include "stories/Robot.h"

namespace stories {

struct CalmWatch final : System {
    bool rests = false;  // while frames are measured, for its looks ask for memory
};

/// Looks on for as long as the engine runs. What stays unquiet through a calm of 3.5 seconds is told, each time.
Routine WatchCalm(const Robot& robot, std::function<void(const std::string& fault)> tell);

}  // namespace stories
