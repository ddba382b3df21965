// Cloud functions of the account: log-in, deletion, friends, the hub, and the bots of online rooms.
#pragma once

#include "game/cloudfunctions/Wrapper.h"

namespace game {

namespace Azure_Authentication {

WRAPPER(OnLoginData);

}  // namespace Azure_Authentication

namespace Azure_Friends {

WRAPPER(AddFriendData);

}  // namespace Azure_Friends

namespace Azure_Settings {

WRAPPER(DeleteAccountData);
/// A preference, set until the next log-in: should the answer never come, a missing career is still no loss.
inline constexpr char DeletionAskedKey[] = "DeletionAsked";

}  // namespace Azure_Settings

namespace Azure_SignalR {

WRAPPER(SignalRConnectionData);

}  // namespace Azure_SignalR

namespace Azure_Multiplayer {

/// Turns up to so many players of the leaderboard who are not in the room into bots.
WRAPPER(RandomPlayerAIData, int firstIndex, int actorNumber, int count);
WRAPPER(MultiplayerTruckCharacterData, const std::string& playFabId, const std::string& truckInstanceId,
        const std::string& characterInstanceId);

}  // namespace Azure_Multiplayer

}  // namespace game
