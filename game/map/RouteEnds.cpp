#include "game/map/RouteEnds.h"

#include "game/map/MapLayout.h"

namespace game {
namespace {

using Use = RouteEnds::Use;

const PointList& PointsFor(const MissionPlace& place, Use use) {
    switch (use) {
        case Use::Driver: return place.points->characterSpawnPointList;
        case Use::Truck: return place.points->truckSpawnPointList;
        case Use::Trailer: return place.points->trailerSpawnPointList;
        case Use::Drop: return place.points->trailerDropPointList;
        case Use::QuickTruck:
            return place.city ? place.city->tutorialTruckSpawnPointList : PointsFor(place, Use::Truck);
        case Use::QuickDrop: return place.city ? place.city->tutorialDropPointList : PointsFor(place, Use::Drop);
    }
    return place.points->truckSpawnPointList;
}

std::optional<Vec3> OnRouteMesh(const MissionPlace& place, Use use) {
    if (!place.points || !place.cell) return std::nullopt;
    const PointList& points = PointsFor(place, use);
    if (place.station >= std::ssize(points)) return std::nullopt;
    return MapLayout::ToRouteMesh(MapLayout::Cell(*place.cell), points[size_t(place.station)]->Position());
}

}  // namespace

RouteEnds::RouteEnds(const MissionData& mission)
    : fromTargetType(mission.FromTargetType), start(SourceOf(mission)), target(TargetOf(mission)) {}

std::optional<Vec3> RouteEnds::AtStart(Use use) const { return OnRouteMesh(start, use); }
std::optional<Vec3> RouteEnds::AtTarget(Use use) const { return OnRouteMesh(target, use); }

}  // namespace game
