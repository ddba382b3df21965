// The simulated side of a Joint.
#pragma once

#include <BulletDynamics/ConstraintSolver/btGeneric6DofSpring2Constraint.h>

#include "engine/physics/Joint.h"
#include "engine/physics/simulation/Rigid.h"

namespace engine::simulation {

class Link {
public:
    explicit Link(Joint& joint) : joint(joint) {}

    void ChangePartner();
    void BeforeSimulation();
    void Detach();

    bool IsBroken() const { return bullet && !bullet->isEnabled(); }
    /// Whether that body is one of two that pass through each other.
    bool Hides(const Rigid& rigid) const { return !collides && (&rigid == own || &rigid == partner); }
    float Gap() const;

    Joint& joint;
    Rigid* own = nullptr;      // while it holds
    Rigid* partner = nullptr;  // null for the world, too

private:
    bool Attach();
    Pose OwnFrame() const;
    Pose PartnerFrame();
    void SetAxis(int index, const JointAxis& axis);

    std::unique_ptr<btGeneric6DofSpring2Constraint> bullet;
    std::optional<Pose> foundFrame;  // in the partner, for an automatic anchor
    bool holdsToWorld = true;
    bool collides = false;
};

}  // namespace engine::simulation
