// Which lanes of the present cell lead to a point, and which point the game's route leads to.
#pragma once

#include "game/world/traffic/Lanes.h"
#include "game/world/traffic/RoadLine.h"
#include "stories/driving/Rig.h"

namespace stories {

/// A stretch of road that a rig can drive without manoeuvring.
class Leg : public game::RoadLine {
public:
    enum class End { NearGoal, AtBorder, AtTightTurn };

    /// Lets it begin beside that point of its first hundred metres.
    void DropUpTo(Vec3 point);
    Vec2 WayAt(float metres) const { return Flat(RoadLine::WayAt(metres)); }
    Vec3 Beside(float metres, float left) const;

    /// To the next place at which it changes to the inner lane, in order to turn left from there.
    std::optional<float> MetresToLaneChange(float from) const;

    End end = End::NearGoal;
    std::vector<float> laneChanges;
    float metresToGoal = 0;  // from its start, with all that follows it
};

class Itinerary {
public:
    Itinerary();

    /// From the lane that the rig is on; none if it is on none.
    std::optional<Leg> Onwards(const Rig& rig, Vec3 goal) const;
    /// One from each place near by at which a rig could join the road.
    std::vector<Leg> FromAround(Vec3 place, Vec3 goal) const;
    /// From all outer lanes that begin between these distances from the goal, and lead a rig right there.
    std::vector<Leg> LeadingTo(Vec3 goal, float nearest, float furthest) const;
    /// Where the game's route leaves this cell or goes aboard a ferry; none if it ends here.
    std::optional<Vec3> WhereRouteLeaves(Vec3 from) const;

private:
    Leg From(int first, std::optional<Vec3> start, Vec3 goal) const;
    bool TurnsBackAt(std::span<const int> route, size_t at) const;
    /// Its points, on the inner lane before and in each turn to the left.
    std::vector<Vec3> LineAlong(std::span<const int> route) const;
    bool IsNearRoad(Vec3 point) const;

    glm::ivec2 cell;
    game::Lanes lanes;
};

/// (0, 0) outside the game's own world.
glm::ivec2 PresentCell();
bool IsChangingCell();
bool HasRoute();
bool IsInCell(Vec3 point);
/// Where the trailer is to be parked, as soon as that is marked.
Object* MarkedBay();
/// That, or before it the area in which the driver is asked how to park. Null if neither lies in this cell.
Object* GoalOfLoad();

}  // namespace stories
