#include "game/ui/layers/CanvasBlockManager.h"

namespace game {

REGISTER_COMPONENT(CanvasBlockManager);

void CanvasBlockManager::Created() {
    instance.FirstWins(this);
    DisableBlockPanel();
}

void CanvasBlockManager::BlockCanvas(float duration) {
    EnableBlockPanel();
    AfterReal(duration, [this] { DisableBlockPanel(); });
}

}  // namespace game
