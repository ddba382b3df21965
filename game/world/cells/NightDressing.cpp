// What a cell's content does about the time of day.
#include "engine/render/Camera.h"
#include "game/world/EnvironmentManagerGame.h"
#include "game/world/cells/GridSpawnPoints.h"

namespace game {

void GridContent::StartNightDressing() {
    const auto& environment = EnvironmentManagerGame::Instance;
    FollowTheSun(environment && environment->skyMain && environment->skyMain->IsNight());
    Restart(facing, LookAtLights());
}

void GridContent::FollowTheSun(bool night) {
    isNight = night;
    ApplyGlow();
    Start(NightObjActivePassive(night));
}

void GridContent::ApplyGlow() {
    for (const Handle<Material>& material : gridMaterials) {
        if (!material || material->ShaderName() != "StandardBuildings") continue;
        if (isNight) material->SetKeyword("_EMISSION", true);
        material->SetColor("_EmissionColor", Color::Hex(isNight ? 0xFFFFFF : 0x000000));
    }
}

Routine GridContent::NightObjActivePassive(bool status) {
    for (size_t i = 0; i < gridNightObj.size(); ++i) {
        if (gridNightObj[i]) gridNightObj[i]->SetActive(status);
        co_await NextPhysicsStep();
    }
}

Routine GridContent::LookAtLights() {
    constexpr float Reach = 300;
    while (true) {
        co_await Seconds(0.5f);
        const Camera* camera = Camera::Main();
        if (!isNight || !camera) continue;
        const Object& eye = camera->Owner();
        for (const Ref<Object>& light : gridRotateObj) {
            if (!light || glm::distance(light->Position(), eye.Position()) >= Reach) continue;
            const Vec3 own = light->WorldEuler();
            light->SetWorldEuler({own.x, eye.WorldEuler().y, own.z});
        }
    }
}

}  // namespace game
