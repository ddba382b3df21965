#include "game/profile/TutorialManager.h"

namespace game {

REGISTER_COMPONENT(TutorialManager);

}  // namespace game
