// Roughly how far each point of a cell lies from the places where one can drive: detail is spent by it.
#pragma once

#include "content/world/plan/Cell.h"

namespace content::world {

class RoadDistance {
public:
    explicit RoadDistance(const Cell& cell);

    /// To the nearest road, street or lot inside the cell; good to about 60 m.
    float At(Vec2 point) const { return metres[IndexOf(point)]; }

private:
    static constexpr float Spacing = 62.5f;
    static constexpr int Count = 321;

    static size_t IndexOf(Vec2 point);

    std::vector<float> metres = std::vector<float>(Count * Count, FarAway);
};

}  // namespace content::world
