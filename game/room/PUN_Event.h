// What would travel between the devices of a room. Here it comes back at once, as a copy that has been through JSON.
#pragma once

#include "engine/object/Object.h"
#include "game/room/PUN_Lobby.h"
#include "records/calls/OnlineCalls.h"

namespace game {

class PUN_Event final : public Component {
public:
    static inline InstanceRef<PUN_Event> Instance;

    enum Code : uint8_t {
        OnRandomPlayerAIAddEventCode,
        OnRandomPlayerAIRemoveEventCode,
        OnPlayerPropertiesUpdateEventCode,
        OnMasterLeftRoomEventCodeOnLobby,
        OnStartGameEventCode,
        OnMasterLeftRoomEventCodeOnGame,
    };

    void RaiseRandomPlayerAIAddRemote(const RoomPlayers& players);
    void RaiseRandomPlayerAIRemoveRemote(const List<Shared<PlayerOnlineInstance>>& players);
    void RaisePlayerAIPropertiesUpdate(const PUN_PlayerRuntimeData& player);
    void RaiseMasterLeftRoomOnLobby() { OnEvent(OnMasterLeftRoomEventCodeOnLobby, ""); }
    void RaiseStartGame() { OnEvent(OnStartGameEventCode, ""); }
    void RaiseMasterLeftRoomOnGame() { OnEvent(OnMasterLeftRoomEventCodeOnGame, ""); }
    /// The delivery. An unknown code does nothing.
    void OnEvent(uint8_t code, std::string_view content);

    Event<RoomPlayers> OnRandomPlayerAIAddInternal{"OnRandomPlayerAIAddInternal"};
    Event<RoomPlayers> OnRandomPlayerAIRemoveInternal{"OnRandomPlayerAIRemoveInternal"};
    Event<RoomPlayers> OnPlayerRemoveInternal{"OnPlayerRemoveInternal"};
    Event<Shared<PUN_PlayerRuntimeData>> OnRandomPlayerAIPropertiesUpdateInternal{
        "OnRandomPlayerAIPropertiesUpdateInternal"};
    Event<> OnMasterLeftRoomInternalOnLobby{"OnMasterLeftRoomInternalOnLobby"};
    Event<> OnMasterLeftRoomInternalOnGame{"OnMasterLeftRoomInternalOnGame"};
    Event<> OnStartGameInternal{"OnStartGameInternal"};

private:
    void Created() override { Instance.FirstWins(this); }
};

/// The results of log-in, lobby and room. Each is logged, and raises the event of its name.
class PUN_Callbacks final : public Component {
public:
    using Properties = std::map<std::string, std::string>;

    void OnCustomAuthenticationResponse(const Properties& data);
    void OnCustomAuthenticationFailed(std::string_view debugMessage);
    void OnJoinedLobby();
    void OnLeftLobby();
    void OnCreateRoomFailed(short returnCode, std::string_view message);
    void OnCreatedRoom();
    void OnLeftRoom();
    void OnJoinRoomFailed(short returnCode, std::string_view message);
    void OnJoinedRoom();
    void OnJoinRandomFailed(short returnCode, std::string_view message);
    void OnRoomPropertiesUpdate(const Properties& changed);

    Event<> OnCustomAuthenticationResponseInternal{"OnCustomAuthenticationResponseInternal"};
    Event<> OnCustomAuthenticationFailedInternal{"OnCustomAuthenticationFailedInternal"};
    Event<> OnJoinedLobbyInternal{"OnJoinedLobbyInternal"};
    Event<> OnLeftLobbyInternal{"OnLeftLobbyInternal"};
    Event<> OnCreateRoomFailedInternal{"OnCreateRoomFailedInternal"};
    Event<> OnCreatedRoomInternal{"OnCreatedRoomInternal"};
    Event<> OnLeftRoomInternal{"OnLeftRoomInternal"};
    Event<> OnJoinRoomFailedInternal{"OnJoinRoomFailedInternal"};
    Event<> OnJoinRandomFailedInternal{"OnJoinRandomFailedInternal"};
    Event<> OnRoomPropertiesUpdateInternal{"OnRoomPropertiesUpdateInternal"};
    Event<> OnJoinedRoomInternal{"OnJoinedRoomInternal"};
};

}  // namespace game
