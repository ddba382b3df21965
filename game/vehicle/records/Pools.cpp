#include "game/vehicle/records/Pools.h"

#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/vehicle/records/TruckProperties.h"
#include "game/vehicle/trailer/TrailerTruck.h"

namespace game {

TruckPool::TruckPool(std::string itemId, MTC_CarControllerV3& controller, game::TruckProperties& properties)
    : ItemId(std::move(itemId)), MTC(controller), TruckProperties(properties) {}

Object* TruckPool::Root() const { return MTC ? &MTC->Owner() : nullptr; }

TrailerPool::TrailerPool(std::string itemId, Object& root, TrailerTruck& trailer)
    : ItemId(std::move(itemId)), Transform(root), trailerTruck(trailer) {}

}  // namespace game
