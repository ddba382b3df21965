// Gives a truck its voice.
//
//   MTC_ESX2          the engine, from outside and from the cab
//   SoundController   horn, switches and small motors of the player's truck
//   TruckGoingSound   the tyres on the road
//
// Gears, reversing, skids and crashes are sounded by the controller and its wheels, in game/vehicle/physics.
#pragma once

#include "game/vehicle/assembly/Assembly.h"

namespace game {

/// While the truck is being assembled, and still inactive.
void AddTruckSounds(MTC_CarControllerV3& truck, std::string_view diesel, TruckDriver driver);

}  // namespace game
