// How much smaller the world is than the land that it stands for.
#pragma once

namespace records {

/// Driven metres are shown, and paid, as longer ones.
inline constexpr int DrivenMetresPerShownKilometre = 70;
inline constexpr float MapMetresPerDrivenMetre = 1000.0f / DrivenMetresPerShownKilometre;

}  // namespace records
