// A truck, with or without a trailer, as its driver knows it: where it stands, and which way the wheels must point.
//
// stories/driving is the robot's half behind Board, Couple, Drive and Park:
//
//   Rig           what the driver wants; trials apply that directly
//   Steersman     who holds the wheel: the robot, which steers exactly, or a Newcomer with a person's limits
//   Outlook       where the rig is going to sweep, as that person sees it
//   Cab           his fingers on the wheel and the pedals
//   Ground        feels for walls and paving with rays
//   Manoeuvres    finds a way over a yard, forwards or into a bay
//   Itinerary     the lanes of this cell that lead along the game's route
//   Driver        puts them together; Walker does the same on foot
//   Bots          the other rigs of an online drive, which the traffic doesn't know
#pragma once

#include "game/vehicle/physics/MTC_CarControllerV3.h"

namespace stories {

using namespace engine;

// On the ground, points are (x, z), and headings radians from z towards x.

inline Vec2 Flat(Vec3 point) { return {point.x, point.z}; }
inline Vec2 Towards(float heading) { return {std::sin(heading), std::cos(heading)}; }
inline Vec2 RightOf(float heading) { return {std::cos(heading), -std::sin(heading)}; }
inline float HeadingOf(Vec2 way) { return std::atan2(way.x, way.y); }
inline float HeadingOf(const Object& object) { return HeadingOf(Flat(object.Forward())); }
/// The short way round, > 0 to the right.
inline float TurnBetween(float from, float to) { return std::remainder(to - from, 2 * Pi); }

struct Stance {
    Vec2 hitch;
    float truck = 0, trailer = 0;  // headings; alike without a trailer
    float bend = 0;                // 1/m of the hitch's way, > 0 to the right

    float Fold() const { return TurnBetween(trailer, truck); }
};

/// Metres from the hitch. Those behind it are 0 without a trailer.
struct Measures {
    float frontAxle = 0, nose = 0;
    float trailerAxles = 0, tail = 0;

    bool HasTrailer() const { return trailerAxles > 0; }
    Vec2 FrontOf(const Stance& stance) const { return stance.hitch + Towards(stance.truck) * frontAxle; }
    /// The point that leads when backing.
    Vec2 RearOf(const Stance& stance) const { return stance.hitch - Towards(stance.trailer) * trailerAxles; }
};

class Rig {
public:
    /// With the trailer that hangs on it.
    explicit Rig(game::MTC_CarControllerV3& truck);
    Rig(game::MTC_CarControllerV3& truck, Body* trailer);

    /// km/h, < 0 backwards.
    float Speed() const;
    /// The ground below the front axle.
    Vec3 Front() const { return truck->rigid->Position(); }
    Stance Now() const;

    // Degrees of the front wheels, > 0 to the right.

    /// Keeps the front axle on a line.
    float WheelsAlong(Vec2 linePoint, float heading) const;
    /// While backing, brings the rig onto the way on which it would stand so.
    float WheelsToBackThrough(const Stance& wanted) const;

    Ref<game::MTC_CarControllerV3> truck;
    Ref<Body> trailer;
    Measures measures;

private:
    float wheelbase;  // m
};

}  // namespace stories
