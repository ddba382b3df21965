// Who holds the wheel: he turns the way that the driver has planned into what fingers do. The robot sees all of it at
// once and steers exactly; Newcomer does it as a person can.
#pragma once

#include "engine/device/Input.h"
#include "stories/driving/Itinerary.h"
#include "stories/driving/Manoeuvres.h"

namespace stories {

/// What they do on the controls in one frame. The truck heeds the lock or the arrow, as its player has chosen.
struct Hands {
    float lock = 0;  // of the front wheels, -1 to 1
    engine::Key arrow = engine::Key::None;
    bool gas = false, brake = false;
    float degreesASecond = 720;  // by which a finger turns the wheel on the screen
};

class Steersman {
public:
    static constexpr float CreepingKmh = 2.5f;

    Steersman() : Steersman(1) {}
    virtual ~Steersman() = default;

    // Wheels are degrees, > 0 to the right.

    /// Over a yard, of whose way he has passed so many stances.
    virtual float WheelsOver(const Rig& rig, const Way& way, size_t at);
    virtual float KmhOver(const Rig& rig, const Way& way, size_t at);
    /// On the road, so many metres along, on a line that runs `aside` metres left of the lane.
    virtual float WheelsOn(const Rig& rig, const Leg& leg, float along, float aside);
    virtual float KmhOn(const Rig& rig, const Leg& leg, float along);

    /// Metres that he keeps to the left of his line by himself.
    virtual float Berth() const { return 0; }
    /// He won't get by this way, and wants to try another.
    virtual bool BacksOff() const { return false; }

    /// Once a frame. `kmh` counts in the direction of the gear.
    virtual Hands Work(const Rig& rig, float wheelDegrees, float kmh, const Hands& before);

    const float care;  // with which ways are planned for him

protected:
    explicit Steersman(float care) : care(care) {}
    /// To the point of the line that he steers for.
    static float AimAhead(const Leg& leg, float along, float kmh);
};

}  // namespace stories
