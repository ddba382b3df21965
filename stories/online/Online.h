// What the stories of the convoy share.
#pragma once

#include "stories/Robot.h"

namespace stories {

/// From the hub to the form.
Routine OpenCreateRoom(Robot& robot);
/// From the form: for 2, 4 or 8, until all are ready.
Routine CreateRoomFor(Robot& robot, int players);
/// From the list of rooms, into the first one of that size.
Routine JoinRoomFor(Robot& robot, int players);
/// By the pause, to the hub.
Routine LeaveConvoy(Robot& robot);

}  // namespace stories
