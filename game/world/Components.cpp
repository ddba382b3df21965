// The components of this folder that are all header.
#include "game/world/DestructibleProp.h"
#include "game/world/HitchHikingPerson.h"

namespace game {

REGISTER_COMPONENT(DestructibleProp);
REGISTER_COMPONENT(HitchHikingPerson);

}  // namespace game
