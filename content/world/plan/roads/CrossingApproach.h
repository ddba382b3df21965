// How far ahead a level crossing makes itself known.
#pragma once

namespace content::world {

/// Metres from the track to its trigger and its first sign: room for a fast, loaded rig to stop, after two seconds.
inline constexpr float CrossingApproach = 300;

}  // namespace content::world
