// Where truck, driver and trailer stand when a drive begins. Nothing is placed here.
#pragma once

#include "game/world/GroundPose.h"
#include "records/player/Profile.h"

namespace game {

// All are points on the ground. None if this kind of drive has no such thing, or its place lacks the point.

std::optional<GroundPose> TruckStartOf(const ProfileGame& drive);
std::optional<GroundPose> DriverStartOf(const ProfileGame& drive);
/// The start that it waits behind.
std::optional<GroundPose> TrailerStartOf(const ProfileGame& drive);

/// The truck goes on from where the profile has it, and so in the profile's cell.
bool StartsAtSavedPose(const ProfileGame& drive);

}  // namespace game
