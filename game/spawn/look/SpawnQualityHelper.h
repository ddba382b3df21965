// In which detail a truck is shown. Its visible model is merged into it by DressTruck (game/vehicle/assembly).
#pragma once

#include "game/vehicle/records/Pools.h"
#include "game/world/GroundPose.h"

namespace game::SpawnQualityHelper {

/// The word in the keys of models and pictures. One level serves every quality: the meshes thin out by distance.
constexpr std::string_view GetQualityForScene() { return "mid"; }

/// Of the truck's own skirts and spoilers.
std::string DefaultBodyKitOf(std::string_view itemId);

/// With its visible model and default body kit. Null if it fails.
Task<Shared<TruckPool>> ShowTruckQuality(std::string itemId, GroundPose pose);

}  // namespace game::SpawnQualityHelper
