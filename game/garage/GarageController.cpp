#include "game/garage/GarageController.h"

namespace game {

REGISTER_COMPONENT(GarageController);

}  // namespace game
