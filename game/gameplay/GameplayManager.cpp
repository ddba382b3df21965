#include "game/gameplay/GameplayManager.h"

namespace game {

REGISTER_COMPONENT(GameplayManager);

}  // namespace game
