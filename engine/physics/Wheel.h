// A driven, braked and steered wheel on the nearest body above it: suspension ray, tyre curves, spin.
#pragma once

#include "engine/physics/Body.h"

namespace engine {

namespace simulation {
class Tyre;
}

/// Grip over slip: up to a peak, down to a plateau. Values are shares of the wheel's load.
struct FrictionCurve {
    float At(float slip) const;
    float Peak() const { return extremumValue * stiffness; }

    float extremumSlip = 0.2f;     // slip at the peak
    float extremumValue = 1;       // grip at the peak
    float asymptoteSlip = 0.6f;    // slip from which the plateau holds
    float asymptoteValue = 0.75f;  // grip of the plateau
    float stiffness = 1;           // multiplies both values: weather, ground, axle
    FIELDS(FrictionCurve, extremumSlip, extremumValue, asymptoteSlip, asymptoteValue, stiffness)
};

struct SuspensionSpring {
    /// Carries so many kilograms when it is pressed in by `sag` metres. `damping` is a share of the critical one.
    static SuspensionSpring Carrying(float kilograms, float sag, float damping = 0.5f);

    float stiffness = 130000;  // N for each metre pressed in
    float damper = 8000;       // N for each m/s of the body towards the ground
    float target = 0;          // share of the travel that it gives way without any force
    FIELDS(SuspensionSpring, stiffness, damper, target)
};

/// What a wheel stood on in the last step. All zero while it hangs in the air.
struct GroundHit {
    explicit operator bool() const { return hit; }

    bool hit = false;
    Ref<Collider> collider;
    Vec3 point;
    Vec3 normal;
    float load = 0;          // N that the suspension presses on the ground
    float forwardSlip = 0;   // > 0 spins faster than it rolls, -1 locked
    float sidewaysSlip = 0;  // > 0 slides to the right
};

/// Its fields may change at any time, and hold until they do.
/// It never stands on its own body, nor on one that is jointed to it.
class Wheel : public Component {
public:
    Wheel();
    ~Wheel() override;

    const GroundHit& Ground() const;
    float Rpm() const;
    /// 0 pressed right in, 1 hanging.
    float Travel() const;
    /// The pose of the wheel that is seen.
    Vec3 HubPosition() const;
    Quat HubRotation() const;

    float motorTorque = 0;  // N m, < 0 drives backwards
    float brakeTorque = 0;  // N m, >= 0
    float steerAngle = 0;   // degrees, > 0 to the right

    Vec3 center;  // in its object: the hub, with the suspension pressed right in
    float radius = 0.5f;
    float mass = 600;  // kg, only decides how fast it spins up; too light, and it chatters at full gas
    float suspensionDistance = 0.3f;
    SuspensionSpring spring;
    float forceAppPointDistance = 0.5f;  // m above the ground where the tyre pushes the body; higher leans less
    float rollingResistance = 0.015f;    // share of the load that slows a rolling wheel
    float dampingRate = 0.25f;           // N m for each rad/s, slows the spin
    FrictionCurve forwardFriction{0.2f, 1, 0.6f, 0.75f};
    FrictionCurve sidewaysFriction{0.15f, 0.7f, 0.5f, 0.7f};
    FIELDS(Wheel, center, radius, mass, suspensionDistance, spring, forceAppPointDistance, rollingResistance,
           dampingRate, forwardFriction, sidewaysFriction, brakeTorque)

private:
    void Enabled() override;
    void Disabled() override;
    void Moved(MoveCause cause) override;

    std::unique_ptr<simulation::Tyre> tyre;
};

}  // namespace engine
