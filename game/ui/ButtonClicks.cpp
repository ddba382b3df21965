#include "game/ui/ButtonClicks.h"

#include "engine/device/kits/Kits.h"
#include "game/backend/PlayFabManager.h"

namespace game {

void SendEventButtonClick(std::string_view name) {
    const std::string scene(NameOf(PlayFabManager::Instance->currentSceneType));
    Service<Kits>().analytics->Record("button_click", {{"name", std::string(name)}, {"scene", scene}});
}

}  // namespace game
