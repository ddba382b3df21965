// The online room that the player is in.
#pragma once

#include "game/core/Manager.h"
#include "game/online/RoomRecords.h"

namespace game {

class PhotonManager final : public ManagerOf<PhotonManager> {
public:
    Shared<PUN_RoomData> punRoomData = New<PUN_RoomData>();
    Shared<PUN_RoomRuntimeData> punRoomRuntimeData = New<PUN_RoomRuntimeData>();
};

}  // namespace game
