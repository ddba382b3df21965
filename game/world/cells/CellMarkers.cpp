#include "game/world/cells/CellMarkers.h"

#include "engine/physics/Collider.h"
#include "game/world/VantSceneManager.h"

namespace game {

// A truck that stands in it from the start is noticed when it comes on.
void ScenePartCollider::Started() {
    const Ref<Collider> box = Owner().Get<Collider>();
    if (!box) return;
    box->SetEnabled(false);
    After(0.5f, [box] { box->SetEnabled(true); });
}

void ScenePartCollider::ScenePartColliderTrigger() {
    if (!VantSceneManager::Instance || std::exchange(isTriggered, true)) return;
    VantSceneManager::Instance->LoadScenePartGrid(scenePartNumber, scenePartColliderType);
    AfterReal(5, [this] { isTriggered = false; });
}

}  // namespace game
