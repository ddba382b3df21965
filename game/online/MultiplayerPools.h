// The records of what has been spawned for the other players of a room.
#pragma once

#include "game/vehicle/records/Pools.h"

namespace game {

class AIController;
class AIControllerCharacter;
class CharacterSerializer;
class TrailerSerializer;
class TruckSerializer;

struct MultiplayerCharacterPool {
    void SetActive(bool value) const { characterPool->SetActive(value); }

    std::string PlayFabId;
    Shared<CharacterPool> characterPool;
    Ref<CharacterSerializer> characterSerializer;
};

struct MultiplayerTruckPool {
    void SetActive(bool value) const { truckPool->SetActive(value); }

    std::string PlayFabId;
    Shared<TruckPool> truckPool;
    Ref<TruckSerializer> truckSerializer;
};

struct MultiplayerTrailerPool {
    void SetActive(bool value) const { trailerPool->SetActive(value); }

    std::string PlayFabId;
    Shared<TrailerPool> trailerPool;
    Ref<TrailerSerializer> trailerSerializer;
};

// The same once a bot has taken them over.

struct MultiplayerAICharacterPool {
    void SetActive(bool value) const { multiplayerCharacterPool->SetActive(value); }

    std::string PlayFabId;
    Ref<AIControllerCharacter> aiControllerCharacter;
    Shared<MultiplayerCharacterPool> multiplayerCharacterPool;
};

struct MultiplayerAITruckPool {
    void SetActive(bool value) const { multiplayerTruckPool->SetActive(value); }

    std::string PlayFabId;
    Ref<AIController> aiController;
    Shared<MultiplayerTruckPool> multiplayerTruckPool;
};

struct MultiplayerAITrailerPool {
    void SetActive(bool value) const { multiplayerTrailerPool->SetActive(value); }

    std::string PlayFabId;
    Ref<TrailerTruck> trailerTruck;
    Shared<MultiplayerTrailerPool> multiplayerTrailerPool;
};

/// That player's, or null.
template <class Pool>
Shared<Pool> RecordOf(const std::vector<Shared<Pool>>& pools, std::string_view playFabId) {
    return FirstWhere(pools, [&](const Pool& pool) { return pool.PlayFabId == playFabId; });
}

}  // namespace game
