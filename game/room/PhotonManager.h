// Owns the room, and connects the menu, the bots and the backend to it.
//
// game/room is the room that the player creates or joins, as everybody above may ask for it. It exists only on this
// device:
//
//   RoomRecords, PUN_Lobby    a room, and every change of it
//   PUN_Event                 the notices of a room, and the results of entering and leaving one
//   PhotonManager             this class
#pragma once

#include "game/core/Manager.h"
#include "game/core/PayloadEnums.h"
#include "game/room/PUN_Lobby.h"

namespace game {

class PUN_Callbacks;
class PUN_Event;

class PhotonManager final : public ManagerOf<PhotonManager> {
public:
    void Init() override { initialized = bool(punCallbacks); }
    /// Reserved: not used yet.
    PUN_Lobby& GetPunLobby() { return punLobby; }

    PUN_Lobby punLobby;
    VantSceneType currentSceneType = VantSceneType::Initialize;
    Ref<PUN_Event> punEvent;
    Ref<PUN_Callbacks> punCallbacks;

private:
    void Created() override;
    void Enabled() override;
    void ListenToRequests();
    void ListenToNotices();
    void ListenToResults();
    void SceneLoadCompleted(VantSceneType kind);
};

inline PUN_Lobby& Lobby() { return PhotonManager::Instance->punLobby; }
inline PUN_RoomRuntimeData& CurrentRoom() { return *Lobby().punRoomRuntimeData; }

}  // namespace game
