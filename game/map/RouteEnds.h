// The two places of a mission, and their points on the route mesh.
#pragma once

#include "game/gameplay/MissionPlace.h"

namespace game {

/// On the route mesh. Both are at the origin where a place is unknown.
struct FromTargetPosition {
    bool IsKnown() const { return fromPosition != targetPosition; }

    Vec3 fromPosition{0}, targetPosition{0};
};

class RouteEnds {
public:
    /// What a point is for. A place that has no point of its own for a quick mission gives the usual one.
    enum class Use { Driver, Truck, QuickTruck, Trailer, Drop, QuickDrop };

    RouteEnds() = default;
    explicit RouteEnds(const MissionData& mission);

    /// None for a place without that point, or without a cell.
    std::optional<Vec3> AtStart(Use use) const;
    std::optional<Vec3> AtTarget(Use use) const;

    FromTargetType fromTargetType = FromTargetType::None;
    MissionPlace start, target;
};

}  // namespace game
