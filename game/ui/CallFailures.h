// For screens that wait for the backend, and must know when no answer will come.
#pragma once

#include "engine/object/Component.h"
#include "game/core/events/PlayFab.h"

namespace game {

/// Until the component is disabled: any call, in any of the three ways in which it can fail.
inline void ListenToCallFailures(Component& listener, const std::function<void()>& onFailure) {
    listener.Listen(Vant::Events::PlayFab::OnPlayFabError, onFailure);
    listener.Listen(Vant::Events::PlayFab::OnPlayFabFunctionError, onFailure);
    listener.Listen(Vant::Events::PlayFab::OnPlayFabFunctionContextError, onFailure);
}

}  // namespace game
