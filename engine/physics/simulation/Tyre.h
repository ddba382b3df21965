// The simulated side of a Wheel. Its grip is rows that Bullet solves together with all joints and contacts, so nothing
// overshoots and nothing trembles.
#pragma once

#include "engine/physics/Wheel.h"
#include "engine/physics/simulation/Rigid.h"

namespace engine::simulation {

class Tyre {
public:
    explicit Tyre(Wheel& wheel);
    ~Tyre();

    /// Finds its body, before that is made ready for the step.
    void Attach();
    void Detach();
    void LeaveFormerBody();
    void Step();

    GroundHit ground;
    float spin = 0;    // rad/s
    float turned = 0;  // degrees
    float travel = 1;

private:
    class Rows;

    void FindGround();
    void PressOnGround();
    void GripGround();
    btVector3 BackToRest();
    float NextSpin(float speed, float load, float brake) const;
    float SlipSpeed(float anySpin, float speed) const;
    float ForwardSlip(float anySpin, float speed) const;
    float Inertia() const { return wheel.mass * radius * radius / 2; }

    Wheel& wheel;
    Rigid* rigid = nullptr;
    std::unique_ptr<Rows> rows;
    bool mustRoll = false;

    // Of the step that is running
    btTransform hub;
    float radius = 0, suspension = 0;  // m, with the object's scale
    const Shape* groundShape = nullptr;
    btVector3 groundVelocity{0, 0, 0};  // m/s of the ground itself: a ferry's deck
    btVector3 velocity{0, 0, 0};        // m/s of the body over the ground, where the tyre touches

    bool rests = false;
    btVector3 restPlace{0, 0, 0};  // where, in the ground's axes
};

}  // namespace engine::simulation
