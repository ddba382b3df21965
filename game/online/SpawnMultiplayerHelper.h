// Loads the driver, the truck and the trailer of another player, and keeps one record of each.
#pragma once

#include <set>

#include "game/online/MultiplayerPools.h"
#include "game/room/RoomRecords.h"
#include "game/world/GroundPose.h"

namespace game {

/// What it makes belongs to the cell in which the room sets out, and is switched off while the player is in another.
class SpawnMultiplayerHelper {
public:
    using Player = Shared<PUN_PlayerRuntimeData>;

    // Each gives the player's record if there is one already, and null if the model fails or is still on its way.
    Task<Shared<MultiplayerCharacterPool>> ShowCharacter(Player player, std::string itemId, GroundPose start);
    /// With its own skirts and plain rims.
    Task<Shared<MultiplayerTruckPool>> ShowTruck(Player player, std::string itemId, GroundPose start);
    /// Some way behind `start`, for the truck to back under it.
    Task<Shared<MultiplayerTrailerPool>> ShowTrailer(Player player, std::string itemId, GroundPose start);

    std::vector<Shared<MultiplayerCharacterPool>> characterPoolList;
    std::vector<Shared<MultiplayerTruckPool>> truckPoolList;
    std::vector<Shared<MultiplayerTrailerPool>> trailerPoolList;

private:
    std::set<std::string> begunCharacters, begunTrucks, begunTrailers;  // by the ids of their players
};

}  // namespace game
