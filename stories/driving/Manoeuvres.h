// Ways over a yard for a rig that can't move sideways. All are planned forwards: backing into a bay is leaving it,
// played backwards.
#pragma once

#include "stories/driving/Ground.h"

namespace stories {

/// About a metre apart. Empty: there is none.
using Way = std::vector<Stance>;

class Manoeuvres {
public:
    /// The more care, the wider berth its ways give to whatever stands there, and the gentler they turn.
    explicit Manoeuvres(const Rig& rig, float care = 1);

    struct Goal {
        Stance stance;
        float aside = 1.2f;       // m that the hitch may be off
        float truckAskew = 0.2f;  // radians
        float trailerAskew = 0.14f;
    };
    /// To whichever is nearest.
    Way To(std::span<const Goal> goals);

    struct Backing {
        Way approach;  // forwards; no longer than where the rig stands if it can back from there
        Way out;       // from the bay to where the backing begins
    };
    Backing Into(const Stance& bay);

    /// Straight on, or backwards for less than 0, as far as there is room.
    Way Straight(const Stance& from, float metres);
    /// Metres over the ground from the rig to each of these, Endless for those much further than the nearest.
    std::vector<float> DistancesTo(std::span<const Vec2> points, float beyond);

    Stance Roll(const Stance& from, float bend, float metres) const;
    /// The least along the middle line, up to some 2.4 m; half of a truck takes 1.25.
    float RoomFor(const Stance& stance);

private:
    std::vector<Way> WaysOutOf(const Stance& bay);

    Stance start;
    Measures measures;
    float care;
    Ground ground;
};

}  // namespace stories
