#include "game/world/VantSceneManager.h"

#include "engine/object/Tween.h"
#include "game/world/AppStateManager.h"
#include "game/world/BaseSceneManager.h"

namespace game {

REGISTER_COMPONENT(VantSceneManager);

void VantSceneManager::LoadSceneAsync(VantSceneType kind) {
    KillTweensForSceneChange();
    AppStateManager::Instance->ChangeState(kind);
}

void VantSceneManager::LoadSceneInitialize() {
    const SceneHandle load = BaseSceneManager::Instance->LoadSceneAsync(VantSceneType::Initialize, LoadMode::Single);
    load.WhenDone(Lifetime(), [this](const SceneHandle& done) {
        SetCurrentSceneValues(VantSceneType::Initialize, done.Result());
        AppStateManager::Instance->Reset();
        LoadSceneAsync(VantSceneType::MenuScene);
    });
}

void VantSceneManager::SetCurrentSceneValues(VantSceneType kind, Ref<Scene> scene) {
    currentSceneType = kind;
    currentScene = scene;
}

}  // namespace game
