// Knows the truck, trailer and driver that are the player's at the moment.
#pragma once

#include "game/core/Manager.h"
#include "game/vehicle/records/Pools.h"

namespace game {

class SpawnManager final : public ManagerOf<SpawnManager> {
public:
    /// Destroys it and forgets it.
    void ReleaseCurrentTruck();

    // Never null: an empty record stands in a slot that shows nothing.
    Shared<TruckPool> currentTruckPool = New<TruckPool>();
    Shared<TrailerPool> currentTrailerPool = New<TrailerPool>();
    Shared<CharacterPool> currentCharacterPool = New<CharacterPool>();

    bool fromMenuSameTruck = false;  // the coming drive goes on with the truck that the menu showed
};

}  // namespace game
