// Knows what has been spawned for the other players of a room.
#pragma once

#include "game/core/Manager.h"
#include "game/vehicle/records/Pools.h"

namespace game {

struct MultiplayerCharacterPool {
    std::string PlayFabId;
    Shared<CharacterPool> characterPool;
};

struct MultiplayerTruckPool {
    std::string PlayFabId;
    Shared<TruckPool> truckPool;
};

struct SpawnMultiplayerHelper {
    std::vector<MultiplayerCharacterPool> characterPoolList;
};

class SpawnMultiplayerManager final : public ManagerOf<SpawnMultiplayerManager> {
public:
    SpawnMultiplayerHelper spawnMultiplayerHelper;
};

}  // namespace game
