// Tells the screens whether the internet can be reached: once at its start, then at every change.
#pragma once

#include "game/core/Manager.h"
#include "game/core/PayloadEnums.h"

namespace game {

class ConnectionManager final : public ManagerOf<ConnectionManager> {
public:
    /// What the device says now.
    static ConnectionStatus Status();

private:
    void Frame() override;

    std::optional<ConnectionStatus> reported;
};

}  // namespace game
