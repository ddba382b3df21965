#include "game/vehicle/records/GameManagerForTruck.h"

#include "engine/object/Scene.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/vehicle/trailer/TrailerTruck.h"

namespace game {

REGISTER_COMPONENT(GameManagerForTruck);

void GameManagerForTruck::Created() {
    if (!_instance.FirstWins(this)) return Destroy(Owner());
    Owner().KeepOverScenes();
}

void GameManagerForTruck::Frame() {
    if (!m_truck) m_truck = FindFirst<MTC_CarControllerV3>();
}

}  // namespace game
