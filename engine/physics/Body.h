// An object with weight: simulated, or kinematic and moved by code. Its shapes are the colliders in and below it.
#pragma once

#include <memory>

#include "engine/physics/Collider.h"

namespace engine {

namespace simulation {
class Rigid;
}

/// Axes of the world along or about which a body cannot move.
namespace Constraints {
enum : int {
    None = 0,
    PositionX = 2,
    PositionY = 4,
    PositionZ = 8,
    RotationX = 16,
    RotationY = 32,
    RotationZ = 64,
    OnlyVertical = 122,
    Frozen = 126,
};
}  // namespace Constraints

/// Its fields may change at any time.
class Body : public Component, public TouchEvents {
public:
    Body();
    ~Body() override;

    bool IsKinematic() const { return kinematic; }
    /// Either way it is at rest afterwards. A kinematic body ignores speeds and forces, and follows its parent.
    void SetKinematic(bool value);

    /// Where the simulation has the object, whatever blend is shown.
    Vec3 Position() const;
    Quat Rotation() const;

    /// m/s of the centre of mass. After a sudden change the wheels roll on at the new speed.
    Vec3 Velocity() const;
    void SetVelocity(Vec3 velocity);
    Vec3 VelocityAt(Vec3 point) const;
    /// Degrees a second about the axes of the world.
    Vec3 AngularVelocity() const;
    void SetAngularVelocity(Vec3 degreesPerSecond);

    /// Newtons, for the next step.
    void AddForce(Vec3 force);
    void AddRelativeForce(Vec3 forceInOwnAxes) { AddForce(Rotation() * forceInOwnAxes); }
    void AddForceAt(Vec3 force, Vec3 point);
    void AddTorque(Vec3 torque);

    /// A move that is no jump. A kinematic body is there at once, and takes along what stands on it. A dynamic one
    /// gets the level speed that takes it there in the next step, so walls hold.
    void MoveBy(Vec3 offset);

    /// A body that has lain still for a while is not simulated until something touches it. One with wheels stays awake.
    bool IsSleeping() const;
    void WakeUp();

    float mass = 1;     // kg
    Vec3 centerOfMass;  // in the object
    float drag = 0;     // share of the speed lost in a second
    float angularDrag = 0.05f;
    float maxAngularSpeed = 400;  // degrees a second
    bool useGravity = true;
    bool interpolate = false;  // bodies below an interpolated one always are
    int constraints = Constraints::None;

private:
    friend class Collider;
    friend class simulation::Rigid;

    void Enabled() override;
    void Disabled() override;
    void Destroyed() override;
    void Moved(MoveCause cause) override;
    void TellColliders();

    bool kinematic = false;
    bool ended = false;
    std::unique_ptr<simulation::Rigid> rigid;
    FIELDS(Body, mass, centerOfMass, drag, angularDrag, maxAngularSpeed, useGravity, interpolate, constraints,
           kinematic)
};

}  // namespace engine
