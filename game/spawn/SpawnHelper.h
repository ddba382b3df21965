// Turns item ids into placed things, which go with their scene, and keeps those that may be shown again.
#pragma once

#include "game/spawn/look/PartList.h"
#include "game/vehicle/records/Pools.h"
#include "game/world/GroundPose.h"

namespace engine {
class Body;
}

namespace game {

class SpawnHelper {
public:
    // Each gives null if its model fails to load. A routine that is stopped while it waits for one leaves nothing.

    /// In place of the truck before it, in its stock look and with the upgrades of the player's selected truck. Only
    /// the showroom uses a truck again.
    Task<Shared<TruckPool>> ShowTruck(std::string itemId, GroundPose pose);
    /// `ground` lies below its king pin. Earlier ones are hidden.
    Task<Shared<TrailerPool>> ShowTrailer(std::string itemId, GroundPose ground);
    /// Earlier ones are hidden.
    Task<Shared<CharacterPool>> ShowCharacter(std::string itemId, GroundPose pose);

    /// A frame later. Frozen in the menu, it sinks onto the ground as soon as there is one.
    static Routine ResetTruckRigidBody(Ref<Body> body, bool frozen);

    void HideTruckPool();
    void DestroyTruck();
    /// Forgets everything, and releases nothing.
    void Clear() { *this = {}; }

    bool IsSpawnSameTruck = false;  // ShowTruck has used its truck again

    std::vector<Shared<TruckPool>> truckPoolList;
    std::vector<Shared<TrailerPool>> trailerPoolList;
    std::vector<Shared<CharacterPool>> characterPoolList;
    PartList<CustomizationAccessoryPool> accessoryConsolePoolList, accessoryWindowPoolList, accessoryLeftWindowPoolList,
        accessoryWindshieldPoolList, accessoryFanPoolList, accessoryEmojiPoolList;
    PartList<CustomizationBarPool> barBullPoolList;
    PartList<CustomizationYellowLightPool> yellowLightPoolList;
    PartList<CustomizationBodyKitPool> bodyKitPoolList;

private:
    Task<Shared<TruckPool>> LoadTruck(std::string itemId, GroundPose pose);

    bool isTruckForSale = false;
};

/// Puts the model there together with its walking body, which leaves the model's root behind as it goes.
void StandDriver(const CharacterPool& driver, const GroundPose& pose);

}  // namespace game
