// Where a driver meets the needs that press: the next places on his way, or those around him if it has none.
#pragma once

#include "engine/object/Maths.h"
#include "records/rules/Needs.h"

namespace game {

struct StopAhead {
    Vec3 place;                     // on the miniature world
    std::vector<DriverNeed> meets;  // of those that were asked for
    int kilometres = 0;             // as they are shown
};

/// Those of the drive that blink on its dash.
std::vector<DriverNeed> PressingNeeds();
/// At most so many, the nearest first.
std::vector<StopAhead> StopsAhead(std::span<const DriverNeed> needs, size_t most);

}  // namespace game
