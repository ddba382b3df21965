#include "game/spawn/SpawnManager.h"

namespace game {

REGISTER_COMPONENT(SpawnManager);

void SpawnManager::ReleaseCurrentTruck() {
    Destroy(currentTruckPool->Root());
    currentTruckPool = New<TruckPool>();
}

}  // namespace game
