// What the player's truck feels of the world.
#pragma once

#include "engine/object/Object.h"
#include "game/records/Record.h"

namespace game {

class CarCollision final : public Component {
public:
    static inline InstanceRef<CarCollision> Instance;

    bool grounded = false;  // from when all four main wheels stand until both front wheels have left the ground

private:
    void Created() override { Instance.LastWins(this); }
    void Physics() override;
};

}  // namespace game
