// Knows the truck that is shown.
#pragma once

#include "game/core/Manager.h"

namespace game {

struct TruckPool;

class SpawnManager final : public ManagerOf<SpawnManager> {
public:
    /// Destroys it and forgets it.
    void ReleaseCurrentTruck();

    Shared<TruckPool> currentTruckPool;
    bool fromMenuSameTruck = false;  // the coming drive goes on with the truck that the menu showed
};

}  // namespace game
