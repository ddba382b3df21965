// Other players as the bots of an online room.
#pragma once

#include "records/calls/OnlineCalls.h"
#include "server/rules/Call.h"

namespace server {

RandomPlayerAIResponse GetRoomPlayers(Call& call, const RandomPlayerAIRequest& request);
MultiplayerTruckCharacterResponse GetRoomPlayerLook(Call& call, const MultiplayerTruckCharacterRequest& request);

}  // namespace server
