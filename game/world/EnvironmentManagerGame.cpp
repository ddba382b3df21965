#include "game/world/EnvironmentManagerGame.h"

#include "engine/assets/Assets.h"

namespace game {

REGISTER_COMPONENT(EnvironmentManagerGame);

void EnvironmentManagerGame::EnterShowroom() {
    showroomActivated = true;
    if (!reflectionShowroom) reflectionShowroom = Service<Assets>().LoadNow<Texture>("ShowroomProbe");
}

}  // namespace game
