#include "game/vehicle/trailer/TrailerData.h"

#include "game/vehicle/records/GameManagerForTruck.h"

namespace game {

REGISTER_COMPONENT(TruckSpawnPoint);

void TruckSpawnPoint::Started() {
    const GameManagerForTruck* holder = GameManagerForTruck::_instance.Get();
    const auto entry = size_t(m_trails);
    if (!holder || entry >= holder->m_trailerData.m_elementlist.size())
        return LOG_ERROR(Owner().Path(), " finds no trailer ", entry, " in the catalogue");
    if (const Handle<Template>& trailer = holder->m_trailerData.m_elementlist[entry].m_TrailPrefab.Trailer)
        trailer->Make({Owner().Position(), Owner().Rotation()});
}

}  // namespace game
