// Whom the game asks for another top scene, and who knows which scene and map cell are there.
#pragma once

#include "engine/object/Scene.h"
#include "game/core/Manager.h"
#include "game/core/PayloadEnums.h"

namespace game {

class VantSceneManager final : public ManagerOf<VantSceneManager> {
public:
    void LoadSceneAsync(VantSceneType kind);
    /// Drops all scenes and comes back to the menu by way of the first one. Managers and caches stay.
    void LoadSceneInitialize();
    void SetCurrentSceneValues(VantSceneType kind, Ref<Scene> scene);

    // During a switch these still name the scene before.
    VantSceneType currentSceneType = VantSceneType::Initialize;
    Ref<Scene> currentScene;
    bool IsShowroomActive = false;

    bool firstTimeCalling = true;           // a cell has only just been made, and sets itself up
    std::optional<glm::ivec2> currentCell;  // none until a cell of the map is active
};

}  // namespace game
