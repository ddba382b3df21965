// Asks the backend what the other players of a room look like, and spawns them on their starts.
#pragma once

#include "game/core/Manager.h"
#include "game/online/SpawnMultiplayerHelper.h"
#include "records/calls/OnlineCalls.h"

namespace game {

namespace SpawnMultiplayerCustomizeHelper {

/// Of another player's look only the paint and the shape of the rims are shown.
Routine ShowPartWithMultiplayerTruck(Shared<MultiplayerTruckPool> mtp, Shared<MultiplayerTruck> mt);

}  // namespace SpawnMultiplayerCustomizeHelper

/// Announces each thing when it is finished. One that fails is left out, and the others go on.
class SpawnMultiplayerManager final : public ManagerOf<SpawnMultiplayerManager> {
public:
    SpawnMultiplayerHelper spawnMultiplayerHelper;

private:
    void Enabled() override;
    void SceneLoadStarted();
    void ShowGameplayMultiplayerTruckCharacter();

    Routine ShowGameplayCharacterAsync(std::string playFabId, Shared<MultiplayerCharacter> multiplayerCharacter);
    Routine ShowGamePlayTruckAsync(std::string playFabId, Shared<MultiplayerTruck> multiplayerTruck);
    Routine ShowGameplayTrailerAsync(std::string playFabId);

    bool awaitsLooks = false;  // an answer that comes after the drive spawns nothing
};

}  // namespace game
