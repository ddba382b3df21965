#include "game/spawn/SpawnManager.h"

namespace game {

REGISTER_COMPONENT(SpawnManager);

void SpawnManager::ReleaseCurrentTruck() { currentTruckPool = nullptr; }

}  // namespace game
