// A loaded cell of the world, and the ways along its traffic points: what the scenes that show the world stand on.
#pragma once

#include "content/world/Records.h"
#include "engine/assets/SceneLoader.h"
#include "engine/object/Object.h"

namespace game {
class GridSpawnPoints;
}

namespace samples {

using namespace engine;

struct RoadPose {
    Vec3 position;
    Quat rotation;

    Vec3 At(Vec3 own) const { return position + rotation * own; }
};

/// A line along the middle of lanes.
class LaneRoute {
public:
    void Add(Vec3 point);

    float Length() const { return along.back(); }
    Vec3 PointAt(float metres) const;
    /// Of something whose front stands there and whose back follows `length` behind, resting on the road.
    RoadPose PoseAt(float metres, float length = 5) const;

private:
    std::vector<Vec3> points;
    std::vector<float> along;
};

class CellVisit {
public:
    /// `cell` is "2.4". Leaves the one before. Throws InputError if the cell has not been baked.
    Routine Open(std::string cell);
    /// Ends when the areas round the main camera are on: each volume is only found once the one above it has been.
    static Routine Settle();

    game::GridSpawnPoints& Grid() const;
    const std::vector<content::world::TrafficPoint>& Traffic() const { return traffic->points; }
    const std::vector<content::world::PlacePoints>& Places() const { return places; }
    /// Inside the volume of a city or village.
    static bool IsInTown(const game::GridSpawnPoints& cell, Vec3 point);
    /// The id of the city, village or special road.
    const std::string& NearestPlace(Vec3 point) const;
    RoadPose PointOf(std::string_view place, const std::string& list, size_t index = 0) const;

    /// The shortest drive between the traffic points nearest to two points.
    LaneRoute RouteBetween(Vec3 from, Vec3 to) const;
    /// Straight on from the outer lane that passes nearest to a point of the map with about this heading.
    LaneRoute RouteFrom(Vec2 point, float heading, float metres) const;
    /// From the first place's start to the cargo gate of the place that lies furthest from it.
    LaneRoute LongDrive() const;
    /// Puts garages and the areas of services on their points, as the game does.
    Routine Furnish();

private:
    int NearestPoint(Vec3 point) const;

    std::string name;
    std::vector<SceneHandle> scenes;
    Handle<content::world::TrafficPoints> traffic;
    std::vector<content::world::PlacePoints> places;
};

}  // namespace samples
