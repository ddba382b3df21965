// Two kinds of metres. The world is smaller than the land that it stands for: what a truck has driven is shown, and
// paid, as 14 times as much. Offers, routes and pay slips hold shown metres; the truck, its fuel checks and a drive's
// `Distance` driven ones.
#pragma once

#include <span>

#include "engine/object/Maths.h"

namespace records {

inline constexpr int DrivenMetresPerShownKilometre = 70;
inline constexpr float ShownPerDriven = 1000.0f / DrivenMetresPerShownKilometre;

constexpr float ShownMetres(float driven) { return driven * ShownPerDriven; }
constexpr float DrivenMetres(float shown) { return shown / ShownPerDriven; }

/// The length of a way on the route mesh, which holds the world at a quarter of its size.
inline int ShownKilometres(std::span<const engine::Vec3> corners) {
    constexpr int MetresPerUnit = 4;
    int units = 0;
    for (size_t i = 1; i < corners.size(); ++i) units += int(glm::distance(corners[i - 1], corners[i]));
    return units * MetresPerUnit / DrivenMetresPerShownKilometre;
}

}  // namespace records
