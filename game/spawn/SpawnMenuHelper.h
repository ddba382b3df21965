// The one truck that is seen outside a drive, and the driver beside it.
#pragma once

#include "game/spawn/SpawnWorker.h"
#include "game/spawn/look/TruckLook.h"
#include "game/vehicle/records/Pools.h"
#include "game/world/GroundPose.h"
#include "records/calls/CustomizeCarts.h"

namespace game {

/// A model that fails to load is reported to the player.
class SpawnPreviewer : public SpawnWorker {
protected:
    /// Dressed, at rest and current. An empty record if it fails.
    Task<Shared<TruckPool>> PresentTruck(std::string itemId, GroundPose pose, TruckLook look, bool frozen = false);
    /// Without a camera of its own. Null if it fails.
    Task<Shared<CharacterPool>> PresentCharacter(std::string itemId, GroundPose pose);
};

class SpawnMenuHelper final : public SpawnPreviewer {
public:
    /// Where it was left. It is announced even if it fails, since the menu's covers wait for that.
    Routine ShowMenuTruck();
    Routine ShowShowroomTruck(std::string itemId);
    Routine ShowShowroomCharacter();
    Routine ShowMyTrucksTruck(std::string itemInstanceId, GroundPose pose);
    /// On the truck that is shown: the purchase cart over the cart of owned parts over what is fitted.
    Routine ShowMyTrucksCustomizeTruck(std::string itemInstanceId, Shared<CustomizeInventoryShop> inventoryCart,
                                       Shared<CustomizePurchaseShop> purchaseCart);
};

/// For the creation of a profile, in the garage of its scene.
class SpawnInitializeHelper final : public SpawnPreviewer {
public:
    Routine ShowShowroomTruck(std::string itemId);
    Routine ShowShowroomCharacter(std::string itemId);
};

}  // namespace game
