// A line along the lanes for a long rig, whose front axle keeps to it: where it leads, and how fast it may be driven.
#pragma once

#include "engine/object/Maths.h"

namespace game {

using namespace engine;

/// Places on it are metres from its start.
class RoadLine {
public:
    void Add(Vec3 point, float kmh);
    float Length() const { return along.empty() ? 0 : along.back(); }
    Vec3 End() const { return points.back(); }
    /// Beyond its ends it runs straight on.
    Vec3 PointAt(float metres) const;
    /// Level, and of length 1.
    Vec3 WayAt(float metres) const;
    float LimitAt(float metres) const;

    /// How far somebody has come who is at that place now, and was `metres` along it a frame ago.
    float ProgressFrom(float metres, Vec3 place) const;
    /// At which the rig can still slow down for all limits and bends ahead, and its trailer comes round the last one.
    float KmhAt(float metres, float overTheLimit) const;
    /// From which a loaded rig can slow down so far within so many metres, also on a wet road.
    static float KmhBefore(float kmh, float metres);
    /// Round a corner, in the present weather.
    static float CornerKmh();

protected:
    std::vector<float> along;

private:
    size_t Before(float metres) const;

    std::vector<Vec3> points;
    std::vector<float> limits;
};

}  // namespace game
