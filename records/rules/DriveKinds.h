// What belongs to which kind of drive. Whoever treats one otherwise than another asks here.
#pragma once

#include "records/player/MissionKinds.h"

namespace records {

struct DriveKind {
    bool isTruckLent = false;     // its fuel and dirt are nobody's business
    bool leavesNoTrace = false;   // given up when it is left, and the player's own truck stands where it stood before
    bool canBeContinued = false;  // also after the end of the game
    bool followsCities = false;   // the cities that it passes become the player's: a tow leads to the last
    bool needsGrow = false;
    bool needsShow = false;
    bool getsDirty = false;
};

const DriveKind& KindOfDrive(MissionType kind);

}  // namespace records
