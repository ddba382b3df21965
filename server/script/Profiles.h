// Players in known situations, for tests and tours. Each is played over the wire; no row is ever written directly.
//
//   new                                       an account without a profile
//   tutorial-quick, -talent, -truck, -daily   at that step of the tutorial
//   tutorial-america                          the same as -truck, at home in Miami
//   starter     one truck with 8 % of fuel, and hungry
//   career      in the truck on a career mission, the trailer coupled; "On a mission" in the hub leads there
//   next-door   the same, but the load goes to a city of the same cell
//   broke       the tank empty, and the cash just short of a tow
//   penniless   on a career mission, without any money
//   exhausted   on a career mission, with an empty tank, hungry, tired and in need of a toilet
//   company     offices of level 2 (full) and 3; three trucks, one without an office; drivers who are free, on the
//               road, back from a job, and without an office
//   fleet       six offices and eight drivers, one from each office on the road; a career mission under way
//   collector   trucks for both lands, parts, achievements not yet seen, a spare talent point, unread mail
//   rich        a collector with every truck, driver and office that game money buys
#pragma once

#include "server/script/ScriptedPlayer.h"

namespace server {

std::vector<std::string_view> ProfileNames();

/// Logs in and plays; the player's clock ends where it began. Throws InputError for an unknown name.
void PlayProfile(ScriptedPlayer& player, std::string_view name, const std::string& deviceId);

/// Leaves that player in the options' database, for a game that then logs in with the same device.
void MakeProfile(std::string_view name, const Options& options, const std::string& deviceId);

}  // namespace server
