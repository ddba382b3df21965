#include "game/world/roadside/RoadWorker.h"

namespace game {

REGISTER_COMPONENT(RoadWorker);

void RoadWorker::Started() {
    animator = Owner().Get<Animator>();
    animator->Play(digging ? "Digging" : "Talking");
    if (!digging && shovel) shovel->SetActive(false);
}

}  // namespace game
