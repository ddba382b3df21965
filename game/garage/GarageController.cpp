#include "game/garage/GarageController.h"

namespace game {

REGISTER_COMPONENT(GarageController);
REGISTER_COMPONENT(GarageDoor);

}  // namespace game
