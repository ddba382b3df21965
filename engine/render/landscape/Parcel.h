// One of the fields into which the ground's shader cuts the country: the same sums, for what stands on them.
#pragma once

#include "engine/object/Maths.h"

namespace engine {

struct Parcel {
    static constexpr int Crops = 4;
    static constexpr float RowPitch = 2.4f, WildBorder = 3;  // metres
    static constexpr Vec2 AcrossRows[] = {{0.8f, 0.6f}, {-0.6f, 0.8f}};

    static Parcel At(Vec2 point);

    /// Where this share of all parcels is tilled.
    bool IsTilled(float share) const { return std::max(glm::fract(luck * 23), 0.02f) <= share; }
    int Crop() const { return (luck >= 0.3f) + (luck >= 0.55f) + (luck >= 0.78f); }
    int RowDirection() const { return glm::fract(luck * 11) >= 0.5f; }  // of AcrossRows
    bool IsHedged() const { return glm::fract(luck * 53) < 0.55f; }

    float toBorder;  // metres
    float luck;      // 0 to 1, the same all over the parcel
};

}  // namespace engine
