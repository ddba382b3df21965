#include "game/online/screens/Unplaced.h"

#include "engine/assets/Preferences.h"
#include "game/records/Record.h"

namespace game {

REGISTER_COMPONENT(OnlineFriendButton);
REGISTER_COMPONENT(OnlineStations);

void OnlineStations::Created() {
    Instance.LastWins(this);
    stationChild = Service<Preferences>().GetInt("startPointOnline");
}

}  // namespace game
