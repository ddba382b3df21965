// Deliveries that the backend has not answered yet.
#pragma once

#include "game/records/BackendCall.h"

namespace game::Azure_GamePlay {

/// `then` follows when each has its answer, and that may be that it came too early. False if there is none to send.
bool SendPendingDeliveries(AskedBy who, std::function<void()> then);

}  // namespace game::Azure_GamePlay
