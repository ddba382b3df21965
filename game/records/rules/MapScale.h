// How much smaller the world is than the land that it stands for.
#pragma once

#include <span>

#include "engine/object/Maths.h"

namespace records {

/// Driven metres are shown, and paid, as longer ones.
inline constexpr int DrivenMetresPerShownKilometre = 70;
inline constexpr float MapMetresPerDrivenMetre = 1000.0f / DrivenMetresPerShownKilometre;

/// The length of a way on the route mesh, which holds the world at a quarter of its size.
inline int ShownKilometres(std::span<const engine::Vec3> corners) {
    constexpr int MetresPerUnit = 4;
    int units = 0;
    for (size_t i = 1; i < corners.size(); ++i) units += int(glm::distance(corners[i - 1], corners[i]));
    return units * MetresPerUnit / DrivenMetresPerShownKilometre;
}

}  // namespace records
