// The backend's clock is the phone's, and so it jumps. A jump back costs the player nothing, and pays nothing.
#pragma once

#include "server/rules/Call.h"

namespace server {

/// Pulls every stored time that lies ahead back to now, so that no wait is longer than its own length.
void FollowClockBack(Call& call);

/// At each save of a drive: the time until here counts, whatever the clock does next.
void NoteDriveTime(Call& call);

}  // namespace server
