// Loads and unloads the whole scenes, each under the name of its kind.
#pragma once

#include <map>

#include "engine/assets/SceneLoader.h"
#include "game/core/Manager.h"
#include "game/core/PayloadEnums.h"

namespace game {

class BaseSceneManager final : public ManagerOf<BaseSceneManager> {
public:
    /// Only an additive load raises VantScene.SceneLoadStarted and SceneLoadCompleted.
    SceneHandle LoadSceneAsync(VantSceneType kind, LoadMode mode);
    /// Of a scene that is still loading, as soon as it has arrived.
    void UnloadSceneAsync(VantSceneType kind);

private:
    void OnLoadSceneAsyncCompleted(VantSceneType kind, const SceneHandle& load);

    std::map<VantSceneType, SceneHandle> additiveSceneInstances;
};

}  // namespace game
