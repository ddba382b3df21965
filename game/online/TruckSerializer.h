// On the truck of a bot or of a player in a room: says whose it is.
#pragma once

#include "engine/object/Object.h"
#include "game/online/RoomRecords.h"

namespace game {

class TruckSerializer final : public Component {
public:
    Shared<PUN_PlayerRuntimeData> punPlayerRuntimeData;
};

}  // namespace game
