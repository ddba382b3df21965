#include "engine/physics/simulation/Link.h"

#include "engine/physics/simulation/World.h"

namespace engine::simulation {

void Link::ChangePartner() {
    Detach();
    foundFrame.reset();
    holdsToWorld = !joint.ConnectedBody();
}

bool Link::Attach() {
    const Body* body = joint.Owner().Get<Body>();
    const Body* other = joint.ConnectedBody();
    if (!body || !body->IsLive() || !(holdsToWorld || (other && other->IsLive()))) return false;

    own = &Rigid::Of(*body);
    partner = other ? &Rigid::Of(*other) : nullptr;
    collides = joint.collide;
    bullet = std::make_unique<btGeneric6DofSpring2Constraint>(
        partner ? partner->bullet : btTypedConstraint::getFixedBody(), own->bullet, btTransform::getIdentity(),
        btTransform::getIdentity(), RO_YXZ);
    Service<World>().bullet.addConstraint(bullet.get(), partner && !collides);
    for (Rigid* rigid : {own, partner}) {
        if (!rigid) continue;
        rigid->links.push_back(this);
        rigid->MarkReshaped();  // forgets the contacts that the two have now
    }
    return true;
}

void Link::Detach() {
    if (!bullet) return;
    Service<World>().bullet.removeConstraint(bullet.get());
    bullet.reset();
    for (Rigid* rigid : {own, partner}) {
        if (!rigid) continue;
        std::erase(rigid->links, this);
        rigid->bullet.activate();
    }
    own = partner = nullptr;
}

Pose Link::OwnFrame() const { return {joint.anchor * SteadyScale(joint.Owner()), joint.axes}; }

Pose Link::PartnerFrame() {
    if (!joint.autoAnchor) {
        foundFrame.reset();
        return {joint.connectedAnchor * (partner ? SteadyScale(partner->body.Owner()) : Vec3(1)), joint.axes};
    }
    if (!foundFrame) {
        btTransform frame = own->ObjectTransform() * OwnFrame().Transform();
        if (partner) frame = partner->ObjectTransform().inverseTimes(frame);
        foundFrame = Pose{FromBullet(frame.getOrigin()), FromBullet(frame.getRotation())};
    }
    return *foundFrame;
}

void Link::BeforeSimulation() {
    if (collides != joint.collide) Detach();
    if (!bullet && !Attach()) return;

    const Pose frame = PartnerFrame();
    bullet->setFrames(partner ? partner->FromCentre(frame) : frame.Transform(), own->FromCentre(OwnFrame()));
    int index = 0;
    for (const JointAxis* axis : {&joint.x, &joint.y, &joint.z, &joint.angularX, &joint.angularY, &joint.angularZ})
        SetAxis(index++, *axis);

    const float breakImpulse = joint.breakForce * Time::PhysicsStep;
    if (breakImpulse != bullet->getBreakingImpulseThreshold()) own->bullet.activate();
    bullet->setBreakingImpulseThreshold(breakImpulse);
}

void Link::SetAxis(int index, const JointAxis& axis) {
    const bool turns = index >= 3;
    if (axis.motion == JointMotion::Locked) {
        bullet->setLimit(index, 0, 0);
    } else if (axis.motion == JointMotion::Free) {
        bullet->setLimit(index, 1, -1);
    } else if (turns) {
        bullet->setLimit(index, -Radians(axis.high), -Radians(axis.low));  // Bullet counts angles the other way
    } else {
        bullet->setLimit(index, axis.low, axis.high);
    }

    const float perUnit = turns ? Degrees(1) : 1;
    bullet->enableSpring(index, axis.motion != JointMotion::Locked && (axis.spring > 0 || axis.damper > 0));
    bullet->setStiffness(index, axis.spring * perUnit);
    bullet->setDamping(index, axis.damper * perUnit);
}

float Link::Gap() const {
    if (!bullet) return 0;
    const btVector3 a = bullet->getRigidBodyA().getWorldTransform() * bullet->getFrameOffsetA().getOrigin();
    return a.distance(own->bullet.getWorldTransform() * bullet->getFrameOffsetB().getOrigin());
}

}  // namespace engine::simulation
