// The state of the drive in progress.
#pragma once

#include "game/core/Manager.h"

namespace game {

class GameplayManager final : public ManagerOf<GameplayManager> {
public:
    bool CanTruckMove() const { return _canTruckMove; }

    bool _canTruckMove = false;    // there is fuel in the tank
    bool continueMission = false;  // the drive resumes the stored one
    bool startGame = false;
    int FuelTankSize = 0;  // litres; 0 before the first drive
    float dirt = 0;        // 1 covers the paint; the windscreen takes more
    int CurrentMissionViolationCount = 0;
};

}  // namespace game
