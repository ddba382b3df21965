#include "game/garage/GarageController.h"

namespace game {

REGISTER_COMPONENT(GarageController);
REGISTER_COMPONENT(GarageDoor);
REGISTER_COMPONENT(GarageUiController);

}  // namespace game
