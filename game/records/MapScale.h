// How much smaller the world is than the land that it stands for.
#pragma once

namespace records {

/// Driven metres are shown, and paid, as longer ones.
inline constexpr int drivenMetresPerShownKilometre = 70;
inline constexpr float mapMetresPerDrivenMetre = 1000.0f / drivenMetresPerShownKilometre;

}  // namespace records
