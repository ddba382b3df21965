#include "game/vehicle/records/BarProperties.h"

namespace game {

REGISTER_COMPONENT(BarProperties);

}  // namespace game
