#include "game/world/MenuManager.h"

#include "game/gameplay/GameplayManager.h"
#include "game/world/MapLoadingManager.h"

namespace game {

REGISTER_COMPONENT(MenuManager);

void MenuManager::Started() {
    MapLoadingManager::Instance->continueMission = false;
    MapLoadingManager::Instance->gridChange = false;
    GameplayManager::Instance->continueMission = false;
    GameplayManager::Instance->startGame = false;
}

}  // namespace game
