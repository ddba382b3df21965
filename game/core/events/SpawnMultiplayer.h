// Events: spawned actors of online rooms.
#pragma once

#include "game/core/Registry.h"

namespace game {
struct MultiplayerCharacterPool;
struct MultiplayerTrailerPool;
struct MultiplayerTruckPool;
}  // namespace game

namespace game::Vant::Events::SpawnMultiplayer {

EVENT(MultiplayerTruckCharacter, std::string, std::string,
      std::string);  // playFabId, truckInstanceId, characterInstanceId
EVENT(GameCharacterSpawned, Shared<MultiplayerCharacterPool>);
EVENT(GameTruckSpawned, Shared<MultiplayerTruckPool>);
EVENT(GameTrailerSpawned, Shared<MultiplayerTrailerPool>);

}  // namespace game::Vant::Events::SpawnMultiplayer
