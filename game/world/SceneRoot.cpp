#include "game/world/SceneRoot.h"

#include "game/core/events/VantScene.h"
#include "game/world/VantSceneManager.h"

namespace game {

using namespace Vant::Events;

Object* SceneRoot::OfCell(SerializeVector2Int cell) {
    if (!instance) return nullptr;
    Ref<Object>& root = instance->cells[{cell.X, cell.Y}];
    if (!root) root = Object::CreateInactive(Concat("Cell ", cell.X, '.', cell.Y), Current());
    instance->FollowCurrentCell();
    return root.Get();
}

void SceneRoot::Enabled() {
    Listen<&SceneRoot::FollowCurrentCell>(VantScene::SceneGridUnloadStarted);
    Listen<&SceneRoot::FollowCurrentCell>(VantScene::SceneGridCurrentActivated);
}

void SceneRoot::FollowCurrentCell() {
    for (const auto& [cell, root] : cells)
        root->SetActive(VantSceneManager::Instance->currentCell == glm::ivec2(cell.first, cell.second));
}

}  // namespace game
