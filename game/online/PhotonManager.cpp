#include "game/online/PhotonManager.h"

namespace game {

REGISTER_COMPONENT(PhotonManager);

}  // namespace game
