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
    virtual void UpdateState();
    virtual void ExitState() {}
};

/// No kind of scene leads to it: the showroom is a hall within the menu's scene.
class ShowroomState final : public BaseState {
public:
    void EnterState() override;
    void ExitState() override;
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
