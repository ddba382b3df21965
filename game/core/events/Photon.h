// Events: online rooms.
#pragma once

#include "game/core/Registry.h"

namespace game {
struct PUN_PlayerRuntimeData;
}  // namespace game

namespace game::Vant::Events::Photon {

EVENT(WaitingProcessClose, bool);  // open
EVENT(StartOnlineMission);
EVENT(OnRoomPlayerUpdated);
EVENT(OnRoomPlayerStatusUpdated, Shared<PUN_PlayerRuntimeData>);
EVENT(OnMasterLeftRoomInternalOnLobby);
EVENT(OnMasterLeftRoomInternalOnGame);
EVENT(OnJoinedLobby);
EVENT(OnCreatedRoom);
EVENT(OnLeftRoom);
EVENT(OnJoinedRoom);

}  // namespace game::Vant::Events::Photon
