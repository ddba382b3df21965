#include "game/backend/wire/ConnectionManager.h"

#include "engine/device/Device.h"
#include "game/core/events/Connection.h"

namespace game {

REGISTER_COMPONENT(ConnectionManager);

ConnectionStatus ConnectionManager::Status() {
    return Service<Device>().IsReachable() ? ConnectionStatus::Reachable : ConnectionStatus::NotReachable;
}

void ConnectionManager::Frame() {
    const ConnectionStatus status = Status();
    if (std::exchange(reported, status) != status) Vant::Events::Connection::OnConnectionStatusChanged.Raise(status);
}

}  // namespace game
