// Components that load scenes by themselves wherever they are placed, without a word to the scene managers.
#pragma once

#include "engine/physics/Collider.h"
#include "game/records/Record.h"

namespace game {

/// Loads the game's second scene, alone.
class OpenScene final : public Component {
    void Started() override;
};

/// A stop between two scenes, in which the assets of the old one are dropped.
class SceneLoaderManager final : public Component {
public:
    static inline std::string sceneNameToLoad;

private:
    void Started() override;
    void loadScene();
};

/// Loads "MainGarage", alone.
class FirstSceneLoader final : public Component {
    void Started() override;
};

/// On a trigger: whatever enters it has a scene added, and others taken away.
class CityInsideSceneLoader final : public Component {
public:
    std::string SceneName;
    std::vector<std::string> CloseSceneNames;
    FIELDS(CityInsideSceneLoader, SceneName, CloseSceneNames)

private:
    void Created() override;
    void Enabled() override;
    void OnTriggerEnter();
};

}  // namespace game
