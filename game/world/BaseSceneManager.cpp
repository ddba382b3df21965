#include "game/world/BaseSceneManager.h"

#include "game/core/events/VantScene.h"
#include "game/world/VantSceneManager.h"

namespace game {

REGISTER_COMPONENT(BaseSceneManager);

SceneHandle BaseSceneManager::LoadSceneAsync(VantSceneType kind, LoadMode mode) {
    if (const auto loaded = additiveSceneInstances.find(kind); loaded != additiveSceneInstances.end())
        return loaded->second;

    const SceneHandle load = Service<SceneLoader>().Load(NameOf(kind), mode);
    if (mode == LoadMode::Single) {
        additiveSceneInstances.clear();
        return load;
    }
    additiveSceneInstances[kind] = load;
    Vant::Events::VantScene::SceneLoadStarted.Raise(kind, load);
    load.WhenDone(Lifetime(), [this, kind](const SceneHandle& done) { OnLoadSceneAsyncCompleted(kind, done); });
    return load;
}

void BaseSceneManager::OnLoadSceneAsyncCompleted(VantSceneType kind, const SceneHandle& load) {
    if (!load.Result()) {
        additiveSceneInstances.erase(kind);
        return VantSceneManager::Instance->OnSceneLoadFailed(kind);
    }
    VantSceneManager::Instance->SetCurrentSceneValues(kind, load.Result());
    Vant::Events::VantScene::SceneLoadCompleted.Raise(kind);
}

void BaseSceneManager::UnloadSceneAsync(VantSceneType kind) {
    if (auto loaded = additiveSceneInstances.extract(kind)) Service<SceneLoader>().Unload(loaded.mapped());
}

}  // namespace game
