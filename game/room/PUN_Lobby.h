// The current room and the local player's choices for it. Every change of the room is made here.
#pragma once

#include <set>

#include "game/room/RoomRecords.h"
#include "records/player/MissionOffers.h"

namespace game {

using RoomPlayers = List<Shared<PUN_PlayerRuntimeData>>;

class PUN_Lobby {
public:
    /// Fresh choices. The room and its players stay.
    void Init();
    bool IsInitialized() const { return _isInitialized; }

    /// Gives the room its size, and the local player if it is empty.
    void TakeSeat(int maximumPlayerCount);
    /// Name, size and settings, for the ready panel and for the drive.
    void TakeOver(const PUN_RoomRuntimeData& listedRoom);
    /// Enters the room, created or joined. Without a mission nothing happens.
    void CreateRoom(const Shared<MissionData>& missionData);
    void SelectOnlineTruck(const std::string& truckInstanceId) { punPlayerData->TruckInstanceId = truckInstanceId; }
    void StartRoute();
    void OnLeftRoom();
    /// From the entry until the start: only so long do players come in.
    bool IsOpen() const { return isOpen; }

    void OnRandomPlayerAIAddRemote(const RoomPlayers& bots) { AddBots(bots); }
    void OnRandomPlayerAIAddMaster(const RoomPlayers& bots) { AddBots(bots); }
    void OnRandomPlayerAIRemove(const RoomPlayers& bots) { OnPlayerRemove(bots); }
    void OnPlayerRemove(const RoomPlayers& players);
    void OnRandomPlayerAIPropertiesUpdateRemote(const Shared<PUN_PlayerRuntimeData>& copy);
    void OnPlayerAIPropertiesUpdateMaster(const Shared<PUN_PlayerRuntimeData>& player);
    void ShowErrorMasterLeftRoomOnGame();

    Shared<PUN_PlayerData> punPlayerData = New<PUN_PlayerData>();
    Shared<PUN_RoomData> punRoomData = New<PUN_RoomData>();
    Shared<PUN_PlayerRuntimeData> punPlayerRuntimeData = New<PUN_PlayerRuntimeData>();  // the local player in the room
    Shared<PUN_RoomRuntimeData> punRoomRuntimeData = New<PUN_RoomRuntimeData>();
    std::vector<Shared<PUN_RoomRuntimeData>> punRoomDataList;
    /// The ids of those who have been asked into this room, so that requests under way don't draw the same player.
    std::set<std::string> invited;

private:
    void AddBots(const RoomPlayers& bots);

    bool _isInitialized = false;
    bool isOpen = false;
};

}  // namespace game
