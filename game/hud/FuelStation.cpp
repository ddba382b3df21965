#include "game/hud/FuelStation.h"

namespace game {

REGISTER_COMPONENT(FuelStation);

}  // namespace game
