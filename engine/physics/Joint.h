// Holds the body of its object to another one or to the world, along and about six axes.
#pragma once

#include <limits>

#include "engine/physics/Body.h"

namespace engine {

namespace simulation {
class Link;
}

ENUM(JointMotion, Locked, Limited, Free);

/// Metres along an axis or degrees about it, of the joint's own body against its partner.
struct JointAxis {
    static JointAxis Within(float reach) { return {JointMotion::Limited, -reach, reach}; }

    JointMotion motion = JointMotion::Locked;
    float low = 0;
    float high = 0;
    float spring = 0;  // N or N m for each metre or degree away from the middle
    float damper = 0;  // the same for each metre or degree a second
    FIELDS(JointAxis, motion, low, high, spring, damper)
};

/// Its fields may change at any time. It holds while both bodies are switched on.
class Joint : public Component {
public:
    Joint();
    ~Joint() override;

    Body* ConnectedBody() const { return connectedBody.Get(); }
    /// Null is the world. A partner that is destroyed leaves the joint free.
    void ConnectTo(Body* partner);
    /// Metres between the two anchors.
    float Gap() const;

    Vec3 anchor;             // in the object
    Quat axes{1, 0, 0, 0};   // how the joint's axes lie in the object
    bool autoAnchor = true;  // the poses at the first step with a partner are the middle of every axis
    Vec3 connectedAnchor;    // otherwise: in the partner, and the middle is where the two objects lie alike
    JointAxis x, y, z;
    JointAxis angularX;  // stays within 90 degrees either way
    JointAxis angularY, angularZ;
    bool collide = false;                                  // with the partner
    float breakForce = std::numeric_limits<float>::max();  // N

    /// Raised once, after the step in which it broke. Then the joint is destroyed.
    Event<> onBreak{"onBreak"};

protected:
    void Created() override;

private:
    friend class simulation::Link;

    void Enabled() override;
    void Disabled() override;

    Ref<Body> connectedBody;
    std::unique_ptr<simulation::Link> link;
    FIELDS(Joint, connectedBody, anchor, axes, autoAnchor, connectedAnchor, x, y, z, angularX, angularY, angularZ,
           collide, breakForce)
};

/// Turns about one axis, which is its `angularY`. Axis and limits are read when it is created.
class HingeJoint : public Joint {
public:
    Vec3 axis = Axis::Right;
    std::optional<Vec2> limits;  // degrees, low and high
    MORE_FIELDS(HingeJoint, Joint, axis, limits)

private:
    void Created() override;
};

}  // namespace engine
