// Deliveries that the backend has not answered yet. They lie on the device, so that no lost call and no sudden end of
// the game can cost their pay.
#pragma once

#include "game/records/MissionCalls.h"

namespace game::PendingDelivery {

/// Of the player who is logged in, oldest first.
List<MissionCompletedDataRequest> All();
inline bool HasAny() { return !All().empty(); }
bool Has(std::string_view missionId);
/// The first word of a mission stands.
void Keep(const MissionCompletedDataRequest& request);
void Forget(std::string_view missionId);

}  // namespace game::PendingDelivery
