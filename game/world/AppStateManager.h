// Which top scene is shown: the menu or the drive, each added to the shared scene "Master".
#pragma once

#include <map>

#include "game/core/Manager.h"
#include "game/core/PayloadEnums.h"

namespace game {

class BaseState {
public:
    virtual ~BaseState() = default;
    virtual void EnterState() = 0;
    virtual void ExitState() {}
};

class AppStateManager final : public ManagerOf<AppStateManager> {
public:
    AppStateManager() { Reset(); }

    /// Nothing happens for the scene that is shown, or for a kind without a state.
    void ChangeState(VantSceneType kind);
    VantSceneType CurrentStateType() const { return currentStateType; }
    /// For when the state's scene has failed to load, so that it can be asked for again.
    void ForgetState() { currentStateType = VantSceneType::None; }
    /// For when all scenes were replaced behind its back.
    void Reset();

private:
    std::map<VantSceneType, std::unique_ptr<BaseState>> states;
    VantSceneType currentStateType = VantSceneType::None;
};

}  // namespace game
