#include "game/room/PUN_Lobby.h"

#include "game/core/events/Photon.h"
#include "game/room/PUN_Event.h"
#include "records/player/MissionOffers.h"

namespace game {

using namespace Vant::Events;

void PUN_Lobby::Init() {
    punRoomData = New<PUN_RoomData>();
    punPlayerData = New<PUN_PlayerData>();
    _isInitialized = true;
}

void PUN_Lobby::TakeSeat(int maximumPlayerCount) {
    PUN_RoomRuntimeData& room = *punRoomRuntimeData;
    punRoomData->MaximumPlayerCount = room.MaximumPlayerCount = maximumPlayerCount;
    if (room.punPlayerDataList.empty()) room.punPlayerDataList.push_back(PUN_PlayerRuntimeData::LocalPlayer(0));
}

void PUN_Lobby::TakeOver(const PUN_RoomRuntimeData& listedRoom) {
    PUN_RoomRuntimeData& room = *punRoomRuntimeData;
    punRoomData->RoomName = room.RoomName = listedRoom.RoomName;
    punRoomData->punRoomSettings = room.punRoomSettings = listedRoom.punRoomSettings;
    room.punRoomSettings.Password.clear();  // it has been given, and would keep out those who are listed as inside
    TakeSeat(listedRoom.MaximumPlayerCount);
}

void PUN_Lobby::CreateRoom(const Shared<MissionData>& missionData) {
    if (!missionData) return;
    Photon::WaitingProcessClose.Raise(true);
    PUN_RoomRuntimeData& room = *punRoomRuntimeData;
    room.DistanceMeter = missionData->DistanceMeter;
    room.FromCityType = missionData->FromCity;
    room.TargetCityType = missionData->TargetCity;
    room.TrailerId = missionData->TrailerItemId;
    // The backend pays by this id: it must be that of the route which is driven.
    punRoomData->SelectedMissionId = missionData->MissionId;
    punPlayerRuntimeData = room.LocalPlayer();
    isOpen = true;
    Photon::OnRoomPlayerUpdated.Raise();
    Photon::OnJoinedRoom.Raise();
    Photon::WaitingProcessClose.Raise(false);
}

void PUN_Lobby::StartRoute() {
    if (!std::exchange(isOpen, false)) return;
    for (int slot = 1; const Shared<PUN_PlayerRuntimeData>& player : punRoomRuntimeData->punPlayerDataList) {
        player->Index = slot++;
        PUN_Event::Instance->RaisePlayerAIPropertiesUpdate(*player);
    }
    PUN_Event::Instance->RaiseStartGame();
    Photon::StartOnlineMission.Raise();
}

void PUN_Lobby::OnLeftRoom() {
    const bool wasInitialized = _isInitialized;
    *this = {};
    _isInitialized = wasInitialized;
}

// A late answer may find the route started, or another room in the place of the one that asked.
void PUN_Lobby::AddBots(const RoomPlayers& bots) {
    PUN_RoomRuntimeData& room = *punRoomRuntimeData;
    for (const Shared<PUN_PlayerRuntimeData>& bot : bots) {
        if (!isOpen || room.PlayerCount() >= room.MaximumPlayerCount || room.Player(bot->PlayFabId)) continue;
        PUN_PlayerRuntimeData& added = *room.punPlayerDataList.emplace_back(New<PUN_PlayerRuntimeData>(*bot));
        added.PunPlayerType = PUNPlayerType::Bot;
        added.Ready = added.IsMaster = false;
    }
    Photon::OnRoomPlayerUpdated.Raise();
}

void PUN_Lobby::OnPlayerRemove(const RoomPlayers& players) {
    PUN_RoomRuntimeData& room = *punRoomRuntimeData;
    for (const Shared<PUN_PlayerRuntimeData>& player : players)
        std::erase(room.punPlayerDataList, room.Player(player->PlayFabId));
    Photon::OnRoomPlayerUpdated.Raise();
}

void PUN_Lobby::OnRandomPlayerAIPropertiesUpdateRemote(const Shared<PUN_PlayerRuntimeData>& copy) {
    if (const Shared<PUN_PlayerRuntimeData> player = punRoomRuntimeData->Player(copy->PlayFabId)) {
        const PUNPlayerType type = player->PunPlayerType;
        *player = *copy;
        player->PunPlayerType = type;
    }
    OnPlayerAIPropertiesUpdateMaster(copy);
}

void PUN_Lobby::OnPlayerAIPropertiesUpdateMaster(const Shared<PUN_PlayerRuntimeData>& player) {
    LOG_TRACE("OnPlayerAIPropertiesUpdateMaster : ", player->PlayFabId);
    PUN_RoomRuntimeData& room = *punRoomRuntimeData;
    room.Ready = room.ReadyCount() == room.PlayerCount();
    Photon::OnRoomPlayerStatusUpdated.Raise(player);
}

void PUN_Lobby::ShowErrorMasterLeftRoomOnGame() {
    RoomPlayers bots;
    for (const Shared<PUN_PlayerRuntimeData>& player : punRoomRuntimeData->punPlayerDataList) {
        if (player->PunPlayerType != PUNPlayerType::Bot) continue;
        player->Index = int(bots.size()) + punRoomRuntimeData->PlayerCount() + 1;
        bots.push_back(player);
    }
    PUN_Event::Instance->RaiseRandomPlayerAIAddRemote(bots);
}

}  // namespace game
