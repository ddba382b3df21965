#include "game/spawn/SpawnedObjectType.h"

#include "game/core/events/GamePlay.h"

namespace game {

using namespace Vant::Events;

REGISTER_COMPONENT(SpawnedObjectType);

void SpawnedObjectType::Report(bool entered) const {
    switch (spawnedType) {
        case SpawnedType::bigArea: return GamePlay::EnteredBigTriggerArea.Raise(entered, Owner().name, 0);
        case SpawnedType::smallArea: return GamePlay::EnteredSmallTriggerArea.Raise(entered, Owner(), 0);
        case SpawnedType::xSmallArea: return GamePlay::EnteredXSmallTriggerArea.Raise(entered, Owner(), 0);
    }
}

}  // namespace game
