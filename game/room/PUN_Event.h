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
    void RaisePlayerAIPropertiesUpdate(const PUN_PlayerRuntimeData& player);
    void RaiseStartGame() { OnEvent(OnStartGameEventCode, ""); }
    /// The delivery. An unknown code does nothing.
    void OnEvent(uint8_t code, std::string_view content);

    // Reserved: not used yet.
    void RaiseRandomPlayerAIRemoveRemote(const List<Shared<PlayerOnlineInstance>>& players);
    void RaiseMasterLeftRoomOnLobby() { OnEvent(OnMasterLeftRoomEventCodeOnLobby, ""); }
    void RaiseMasterLeftRoomOnGame() { OnEvent(OnMasterLeftRoomEventCodeOnGame, ""); }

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

    void OnJoinedLobby();
    void OnCreatedRoom();
    void OnJoinedRoom();
    void OnLeftRoom();

    // Reserved: not used yet.
    void OnCustomAuthenticationResponse(const Properties& data);
    void OnCustomAuthenticationFailed(std::string_view debugMessage);
    void OnLeftLobby();
    void OnCreateRoomFailed(short returnCode, std::string_view message);
    void OnJoinRoomFailed(short returnCode, std::string_view message);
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
