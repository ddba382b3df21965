// Events: loading and unloading of scenes, map cells, the showroom and the tutorial scene.
#pragma once

#include "game/core/PayloadEnums.h"
#include "game/core/Registry.h"

namespace engine {
class SceneLoad;
}  // namespace engine

namespace game::Vant::Events::VantScene {

EVENT(SceneLoadStarted, VantSceneType, Shared<SceneLoad>);
EVENT(SceneUnloadStarted, VantSceneType, Shared<SceneLoad>);
EVENT(SceneLoadCompleted, VantSceneType);
EVENT(SceneUnloadCompleted, VantSceneType);
EVENT(SceneGridLoadStarted, glm::ivec2, Shared<SceneLoad>);
EVENT(SceneGridLoadAsyncOperationCompleted, Shared<SceneLoad>);
EVENT(SceneGridUnloadStarted, glm::ivec2, Shared<SceneLoad>);
EVENT(SceneShowroomLoadStarted, Shared<SceneLoad>);
EVENT(SceneShowroomUnloadStarted, Shared<SceneLoad>);
EVENT(SceneGridLoadCompleted, glm::ivec2);
EVENT(SceneGridUnloadCompleted, glm::ivec2);
EVENT(SceneShowroomLoadCompleted);
EVENT(SceneShowroomUnloadCompleted);
EVENT(SceneTutorialLoadStarted, Shared<SceneLoad>);
EVENT(SceneTutorialLoadCompleted);
EVENT(SceneGridCurrentActivated);

}  // namespace game::Vant::Events::VantScene
