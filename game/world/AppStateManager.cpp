#include "game/world/AppStateManager.h"

#include "game/world/BaseSceneManager.h"

namespace game {

REGISTER_COMPONENT(AppStateManager);

namespace {

using enum VantSceneType;

class InitState final : public BaseState {
    void EnterState() override { BaseSceneManager::Instance->LoadSceneAsync(Master, LoadMode::Single); }
};

class MenuState final : public BaseState {
    void EnterState() override {
        if (!std::exchange(hasLoadedMaster, true)) BaseSceneManager::Instance->LoadSceneAsync(Master, LoadMode::Single);
        BaseSceneManager::Instance->LoadSceneAsync(MenuScene, LoadMode::Additive);
    }
    void ExitState() override { BaseSceneManager::Instance->UnloadSceneAsync(MenuScene); }

    bool hasLoadedMaster = false;
};

class GameState final : public BaseState {
    void EnterState() override { BaseSceneManager::Instance->LoadSceneAsync(GameScene, LoadMode::Additive); }
    void ExitState() override { BaseSceneManager::Instance->UnloadSceneAsync(GameScene); }
};

}  // namespace

void BaseState::UpdateState() { LOG_TRACE("UpdateState"); }

void ShowroomState::EnterState() { LOG_TRACE("Enter Showroom State"); }

void ShowroomState::ExitState() { LOG_TRACE("Exit Showroom State"); }

void AppStateManager::Reset() {
    states[Initialize] = std::make_unique<InitState>();
    states[MenuScene] = std::make_unique<MenuState>();
    states[GameScene] = std::make_unique<GameState>();
    currentStateType = None;
}

void AppStateManager::ChangeState(VantSceneType kind) {
    if (kind == currentStateType) return;
    if (!states.contains(kind)) return LOG_ERROR("There is no state for the scene ", NameOf(kind), ".");
    if (currentStateType != None) states[currentStateType]->ExitState();
    currentStateType = kind;
    states[kind]->EnterState();
}

}  // namespace game
