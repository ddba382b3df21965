#include "game/spawn/SpawnedObjectType.h"

namespace game {

REGISTER_COMPONENT(SpawnedObjectType);

}  // namespace game
