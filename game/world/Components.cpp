// The components of this folder that are all header.
#include "game/world/DestructibleProp.h"
#include "game/world/EnvironmentManagerGame.h"

namespace game {

REGISTER_COMPONENT(DestructibleProp);
REGISTER_COMPONENT(EnvironmentManagerGame);

}  // namespace game
