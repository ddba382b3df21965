// Moves the player's rig where it isn't driven: into the bay, to a city, and under the trailer of a continued mission.
#pragma once

#include "engine/object/Object.h"
#include "game/backend/caches/DrivenWorld.h"

namespace game {

class DriveKeeper;
class GameplayManager;
class TrailerTruck;

/// One transfer runs at a time, and holds the rig from its first step to its last.
class RigTransfers final : public Component {
public:
    RigTransfers(GameplayManager& drive, DriveKeeper& keeper) : drive(drive), keeper(keeper) {}

private:
    void Enabled() override;
    void Run(Routine steps);
    void Hold();
    void End();

    Routine SkipParking();
    Routine ResetTruckFastTravel(Journey journey);
    Routine WaitForTruckSpawn(Ref<TrailerTruck> trailer);

    GameplayManager& drive;
    DriveKeeper& keeper;
    RoutineHandle transfer;
};

}  // namespace game
