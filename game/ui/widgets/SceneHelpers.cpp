#include "game/ui/widgets/SceneHelpers.h"

#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "game/backend/PlayFabManager.h"

namespace game {

REGISTER_COMPONENT(UICameraFollow);
REGISTER_COMPONENT(DisableEnableObject);
REGISTER_COMPONENT(DisableMeshRendererInChildren);
REGISTER_COMPONENT(UIRootPartKeeper);

void UICameraFollow::Frame() {
    if (const Camera* camera = Camera::Main())
        Owner().SetRotation(LookRotation(Owner().Position() - camera->Owner().Position()));
}

void DisableEnableObject::Frame() {
    const Camera* camera = Camera::Main();
    if (!objectToDisable || !camera) return;
    const bool inFirstScene =
        PlayFabManager::Instance && PlayFabManager::Instance->currentSceneType == VantSceneType::Initialize;
    objectToDisable->SetActive(inFirstScene ||
                               glm::distance(camera->Owner().Position(), Owner().Position()) < distance);
}

void DisableMeshRendererInChildren::Created() {
    Owner().ForEachInChildren<MeshRenderer>([](MeshRenderer& renderer) { renderer.SetEnabled(false); });
}

}  // namespace game
