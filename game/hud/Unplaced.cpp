#include "game/hud/Unplaced.h"

#include "engine/assets/Template.h"

namespace game {

REGISTER_COMPONENT(ShopIconSpawner);
REGISTER_COMPONENT(ShopTriggerProperties);

void ShopIconSpawner::Created() {
    if (Object* icon = InstantiateNow("Misc/" + iconNameToSpawn, {.parent = Owner()})) icon->SetWorldEuler({});
}

}  // namespace game
