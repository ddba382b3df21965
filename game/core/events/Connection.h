// Events: internet reachability.
#pragma once

#include "game/core/PayloadEnums.h"
#include "game/core/Registry.h"

namespace game::Vant::Events::Connection {

EVENT(OnConnectionStatusChanged, ConnectionStatus);
EVENT(OnFakeConnectionCoroutineCompleted, ConnectionStatus);

}  // namespace game::Vant::Events::Connection
