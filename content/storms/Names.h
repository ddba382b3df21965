// The keys of the tornado and of what goes with it. Their components are those of game/world/weather.
#pragma once

#include <string_view>

namespace content::StormKey {

inline constexpr std::string_view Tornado = "Tornado";  // it wanders after its child "Target"
inline constexpr std::string_view TornadoDebug = "TornadoDebug";
inline constexpr std::string_view TestSpin = "TestSpin";
inline constexpr std::string_view Camera = "Tornado/Camera";  // it wants the tornado's "Chase" as its tornadoTrans
inline constexpr std::string_view Cloud = "Tornado/Cloud";    // a material for a camera's backdrop
inline constexpr std::string_view Tower = "Tornado/Tower";    // sways on its child "Ground"
inline constexpr std::string_view Scatter = "Tornado/Scatter";
inline constexpr std::string_view Debris[] = {"Tornado/Boards", "Tornado/Barrel", "Tornado/RoofSheet", "Tornado/Bale"};

}  // namespace content::StormKey
