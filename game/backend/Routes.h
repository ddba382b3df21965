// Which call answers which request event.
#pragma once

namespace game {

class PlayFabManager;

/// The routes last as long as the manager.
void AddEvents(PlayFabManager& manager);

}  // namespace game
