// Makes trucks and trailers of models and their rows of numbers. Models bring only what is seen, named places and
// collision boxes (content/fleet/Names.h); bodies, wheels, joints and the game's components are added here.
#pragma once

#include "content/fleet/Rows.h"
#include "game/vehicle/records/Pools.h"

namespace game {

enum class TruckDriver {
    Player,  // it listens to the driving screen
    Bot,
    Script,  // whoever made it writes the controller's inputs
};

// An unknown id or an incomplete model is logged, and gives null.

/// With its visible body, skirts and plain rims, standing on the ground at that place.
Task<Shared<TruckPool>> SpawnTruck(std::string itemId, Vec3 position, Quat rotation,
                                   TruckDriver driver = TruckDriver::Player);
/// `ground` is the place below its king pin.
Task<Shared<TrailerPool>> SpawnTrailer(std::string itemId, Vec3 ground, Quat rotation);

// The steps of these. They throw InputError with the name of a missing part.

Shared<TruckPool> AssembleTruck(Object& model, const content::TruckRow& row, TruckDriver driver);
/// Shares the visible model out among chassis and cab.
void DressTruck(const TruckPool& truck, Object& visibleModel);
Shared<TrailerPool> AssembleTrailer(Object& model, const content::TrailerRow& row);

/// Points each empty field for an object or a light to the part of that name, and each such list to its children.
void FindPartsByName(RecordView record, const Object& model);

}  // namespace game
