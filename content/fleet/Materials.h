// Keys of the materials that the fleet's models wear.
#pragma once

#include <string>
#include <string_view>

namespace content::materials {

inline constexpr const char* Plain = "fleet/plain";  // colours as modelled
inline constexpr const char* Cabin = "fleet/cabin";  // the same, under a roof: no rain, snow or dirt
inline constexpr const char* FrontRim = "fleet/front-rim";
inline constexpr const char* BackRim = "fleet/back-rim";
inline constexpr const char* Mirror = "fleet/mirror";
inline constexpr const char* WarningLamp = "fleet/warning-lamp";
inline constexpr const char* Neon = "fleet/neon";
inline constexpr const char* RainPane = "fleet/rain-pane";
inline constexpr const char* BugPane = "fleet/bug-pane";
inline constexpr const char* Water = "fleet/water";
inline constexpr const char* WhiteBeam = "fleet/white-beam";
inline constexpr const char* WhiteGlow = "fleet/white-glow";
inline constexpr const char* RedGlow = "fleet/red-glow";
inline constexpr const char* AmberGlow = "fleet/amber-glow";
inline constexpr const char* Building = "fleet/building";
inline constexpr const char* Plants = "fleet/plants";
inline constexpr const char* Ground = "fleet/ground";

// The paint of one model of truck or car.
inline std::string BodyOf(std::string_view id) { return std::string(id) + "/paint"; }

}  // namespace content::materials
