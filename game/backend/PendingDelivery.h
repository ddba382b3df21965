// A delivery that the backend has not answered yet. It lies on the device, so that no lost call and no sudden end of
// the game can cost its pay: the backend forgets a mission as soon as another record is saved over it.
#pragma once

#include "game/records/MissionCalls.h"

namespace game::PendingDelivery {

// Each player on the device has one at most.

std::optional<MissionCompletedDataRequest> Get();
void Keep(const MissionCompletedDataRequest& request);
void Forget();

}  // namespace game::PendingDelivery
