// The state of the drive in progress.
#pragma once

#include "game/core/Manager.h"
#include "game/gameplay/RigHold.h"

namespace game {

class GameplayManager final : public ManagerOf<GameplayManager> {
public:
    bool CanTruckMove() const { return _canTruckMove; }

    /// See RigHold. Each holder has one name: "pause", "ferry".
    void FreezeTruck(std::string_view holder, std::function<bool()> isNeeded) {
        hold.Hold(holder, std::move(isNeeded));
    }
    void ClearFreezeTruck(std::string_view holder) { hold.Release(holder); }

    RigHold hold;

    bool _canTruckMove = false;    // there is fuel in the tank
    bool continueMission = false;  // the drive resumes the stored one
    bool startGame = false;
    int FuelTankSize = 0;  // litres; 0 before the first drive
    float dirt = 0;        // 1 covers the paint; the windscreen takes more
    int CurrentMissionViolationCount = 0;
};

}  // namespace game
