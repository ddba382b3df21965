// The driver of the proving ground, and the screen with which he gets out, walks and fills up.
#pragma once

#include "engine/ui/Ui.h"
#include "game/vehicle/driver/CharacterManager.h"

namespace game {

class ProvingDriver final : public Component {
public:
    static inline InstanceRef<ProvingDriver> Instance;

    /// Before the first truck is spawned.
    static Routine Bring(std::string itemId);

    bool IsOnFoot() const { return !CharacterManager::Instance->enteredTruck; }
    bool IsRefuelling() const { return refuelling.IsRunning(); }
    // The truck has to stand still for these.
    void UseDoor();
    void Refuel();

    /// Gets out, walks back, gets in and fills up, by keys. A tour takes pictures on the way.
    Routine GoRound();

private:
    void Created() override { Instance.LastWins(this); }
    void Enabled() override;
    void Frame() override;

    bool CanLeave() const;
    Routine FillUp();

    Ref<UIGroup> sticks;
    Ref<Button> doorButton, fuelButton;
    FIELDS(ProvingDriver, sticks, doorButton, fuelButton)

    RoutineHandle refuelling;
};

}  // namespace game
