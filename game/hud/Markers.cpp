#include "game/hud/Markers.h"

#include "engine/render/Camera.h"

namespace game {

REGISTER_COMPONENT(NamePrefab);

void NamePrefab::Frame() {
    const Camera* camera = Camera::Main();
    const Vec3 away = camera ? Owner().Position() - camera->Owner().Position() : Owner().Forward();
    Owner().SetWorldEuler({0, Degrees(std::atan2(away.x, away.z)), 0});
}

}  // namespace game
