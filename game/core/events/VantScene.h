// Events: loading and unloading of scenes, map cells, the showroom and the tutorial scene.
#pragma once

#include "engine/assets/SceneLoader.h"
#include "game/core/PayloadEnums.h"
#include "game/core/Registry.h"

namespace game::Vant::Events::VantScene {

EVENT(SceneLoadStarted, VantSceneType, SceneHandle);
EVENT(SceneLoadCompleted, VantSceneType);
EVENT(SceneGridLoadStarted, glm::ivec2, SceneHandle);
EVENT(SceneGridUnloadStarted, glm::ivec2, SceneHandle);
EVENT(SceneShowroomUnloadStarted, SceneHandle);
EVENT(SceneGridLoadCompleted, glm::ivec2);
EVENT(SceneGridUnloadCompleted, glm::ivec2);
EVENT(SceneShowroomLoadCompleted);
EVENT(SceneShowroomUnloadCompleted);
EVENT(SceneTutorialLoadStarted, SceneHandle);
EVENT(SceneTutorialLoadCompleted);
EVENT(SceneGridCurrentActivated);

}  // namespace game::Vant::Events::VantScene
