#include "game/hud/Markers.h"

#include "engine/assets/Template.h"
#include "engine/render/Camera.h"

namespace game {

REGISTER_COMPONENT(NamePrefab);
REGISTER_COMPONENT(ShopIconSpawner);
REGISTER_COMPONENT(ShopTriggerProperties);

void NamePrefab::Frame() {
    const Camera* camera = Camera::Main();
    const Vec3 away = camera ? Owner().Position() - camera->Owner().Position() : Owner().Forward();
    Owner().SetWorldEuler({0, Degrees(std::atan2(away.x, away.z)), 0});
}

void ShopIconSpawner::Created() {
    if (Object* icon = InstantiateNow("Misc/" + iconNameToSpawn, {.parent = Owner()})) icon->SetWorldEuler({});
}

}  // namespace game
