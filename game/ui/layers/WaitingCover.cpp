#include "game/ui/layers/WaitingCover.h"

namespace game {

REGISTER_COMPONENT(WaitingCover);

}  // namespace game
