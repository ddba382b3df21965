#include "game/world/MenuManager.h"

#include "engine/assets/Template.h"
#include "game/gameplay/GameplayManager.h"
#include "game/world/MapLoadingManager.h"
#include "game/world/SceneRoot.h"

namespace game {

REGISTER_COMPONENT(MenuManager);

void MenuManager::OpenCompanyShowroom() {
    Destroy(companyShowroomObj);
    companyShowroomObj =
        InstantiateNow("CompanyShowroomParent", {.position = Vec3(0, 1000, 0), .parent = SceneRoot::Current()});
}

void MenuManager::Started() {
    MapLoadingManager::Instance->continueMission = false;
    MapLoadingManager::Instance->gridChange = false;
    GameplayManager::Instance->continueMission = false;
    GameplayManager::Instance->startGame = false;
}

}  // namespace game
