#include "game/world/SceneLoaders.h"

#include "engine/assets/Assets.h"
#include "engine/assets/Preferences.h"
#include "engine/assets/SceneLoader.h"
#include "game/core/PayloadEnums.h"

namespace game {

REGISTER_COMPONENT(OpenScene);
REGISTER_COMPONENT(SceneLoaderManager);
REGISTER_COMPONENT(FirstSceneLoader);
REGISTER_COMPONENT(CityInsideSceneLoader);

namespace {

constexpr std::string_view LastSceneKey = "LastLocalScene";

void LoadAlone(std::string key) { Service<SceneLoader>().Load(std::move(key), LoadMode::Single); }

}  // namespace

void OpenScene::Started() { LoadAlone(NameOf(VantSceneType::Master)); }

void SceneLoaderManager::Started() {
    Service<Assets>().DropUnused();
    After(1.2f, [this] { loadScene(); });
}

void SceneLoaderManager::loadScene() {
    if (!sceneNameToLoad.empty()) LoadAlone(sceneNameToLoad);
}

void FirstSceneLoader::Started() { LoadAlone("MainGarage"); }

void CityInsideSceneLoader::Created() { Service<Preferences>().SetText(LastSceneKey, ""); }

void CityInsideSceneLoader::Enabled() {
    if (Collider* trigger = Owner().Get<Collider>())
        Listen<&CityInsideSceneLoader::OnTriggerEnter>(trigger->onTriggerEnter);
}

void CityInsideSceneLoader::OnTriggerEnter() {
    Preferences& preferences = Service<Preferences>();
    if (Service<Scenes>().Find(SceneName) || preferences.ViewText(LastSceneKey) == SceneName) return;
    for (const std::string& name : CloseSceneNames) Service<SceneLoader>().Unload(name);
    Service<SceneLoader>().Load(SceneName, LoadMode::Additive);
    preferences.SetText(LastSceneKey, SceneName);
}

}  // namespace game
