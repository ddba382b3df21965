// Walks a bot's driver to the door of its truck, and raises GamePlay.EnteredTruckAI there.
#pragma once

#include "game/online/MultiplayerPools.h"

namespace game {

class CharacterController;

ENUM(AICharacterStateType, None, FindTruck, GoTruck, EnteredTruck);

/// It works the stick of the on-foot controller, which plays the walk.
class AIControllerCharacter final : public Component {
public:
    AICharacterStateType aiCharacterStateType = AICharacterStateType::None;

private:
    void Started() override;
    void Frame() override;
    void Physics() override;

    Routine WaitStart(float timer);
    void FindTruck();
    void GoTruck();
    void GoTruckFixed();
    /// Level.
    Vec3 ToDoor() const;

    Ref<CharacterController> characterController;
    Shared<MultiplayerTruckPool> multiplayerTruckPool;
};

}  // namespace game
