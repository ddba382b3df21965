#include "game/room/PUN_Event.h"

#include "engine/object/Json.h"
#include "game/core/events/Photon.h"

namespace game {
namespace {

template <class T>
T Decoded(std::string_view content) {
    T value;
    if (!FromJson(content, value)) LOG_ERROR("A notice of the room can't be read");
    return value;
}

void Tell(Event<>& internal, std::string_view details = {}) {
    std::string_view name = internal.Name();
    name.remove_suffix(std::string_view("Internal").size());
    LOG_TRACE("PUN ", name, details.empty() ? "" : ": ", details);
    internal.Raise();
}

/// Without the values: a token or a password may be among them.
std::string NamesOf(const PUN_Callbacks::Properties& properties) {
    std::string names;
    for (const auto& [name, value] : properties) names += Concat(names.empty() ? "" : ", ", name);
    return names;
}

}  // namespace

void PUN_Event::RaiseRandomPlayerAIAddRemote(const RoomPlayers& players) {
    OnEvent(OnRandomPlayerAIAddEventCode, ToJson(players));
}

void PUN_Event::RaiseRandomPlayerAIRemoveRemote(const List<Shared<PlayerOnlineInstance>>& players) {
    OnEvent(OnRandomPlayerAIRemoveEventCode, ToJson(players));
}

void PUN_Event::RaisePlayerAIPropertiesUpdate(const PUN_PlayerRuntimeData& player) {
    OnEvent(OnPlayerPropertiesUpdateEventCode, ToJson(player));
}

void PUN_Event::OnEvent(uint8_t code, std::string_view content) {
    switch (code) {
        case OnRandomPlayerAIAddEventCode: return OnRandomPlayerAIAddInternal.Raise(Decoded<RoomPlayers>(content));
        case OnRandomPlayerAIRemoveEventCode:
            return OnRandomPlayerAIRemoveInternal.Raise(Decoded<RoomPlayers>(content));
        case OnPlayerPropertiesUpdateEventCode:
            return OnRandomPlayerAIPropertiesUpdateInternal.Raise(Decoded<Shared<PUN_PlayerRuntimeData>>(content));
        case OnMasterLeftRoomEventCodeOnLobby: return OnMasterLeftRoomInternalOnLobby.Raise();
        case OnStartGameEventCode: return OnStartGameInternal.Raise();
        case OnMasterLeftRoomEventCodeOnGame: return OnMasterLeftRoomInternalOnGame.Raise();
    }
}

void PUN_Callbacks::OnCustomAuthenticationResponse(const Properties& data) {
    Tell(OnCustomAuthenticationResponseInternal, NamesOf(data));
}

void PUN_Callbacks::OnCustomAuthenticationFailed(std::string_view debugMessage) {
    Tell(OnCustomAuthenticationFailedInternal, debugMessage);
}

void PUN_Callbacks::OnJoinedLobby() {
    Tell(OnJoinedLobbyInternal);
    Vant::Events::Photon::WaitingProcessClose.Raise(false);
}

void PUN_Callbacks::OnLeftLobby() { Tell(OnLeftLobbyInternal); }
void PUN_Callbacks::OnCreatedRoom() { Tell(OnCreatedRoomInternal); }
void PUN_Callbacks::OnLeftRoom() { Tell(OnLeftRoomInternal); }
void PUN_Callbacks::OnJoinedRoom() { Tell(OnJoinedRoomInternal); }

void PUN_Callbacks::OnCreateRoomFailed(short returnCode, std::string_view message) {
    Tell(OnCreateRoomFailedInternal, Concat(int(returnCode), " - ", message));
}

void PUN_Callbacks::OnJoinRoomFailed(short returnCode, std::string_view message) {
    Tell(OnJoinRoomFailedInternal, Concat(int(returnCode), " - ", message));
}

void PUN_Callbacks::OnJoinRandomFailed(short returnCode, std::string_view message) {
    Tell(OnJoinRandomFailedInternal, Concat(int(returnCode), " - ", message));
}

void PUN_Callbacks::OnRoomPropertiesUpdate(const Properties& changed) {
    Tell(OnRoomPropertiesUpdateInternal, NamesOf(changed));
}

}  // namespace game
