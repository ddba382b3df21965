#include "engine/physics/Body.h"

#include "engine/physics/simulation/World.h"

namespace engine {

using namespace simulation;

REGISTER_COMPONENT(Body);

namespace {

constexpr float SuddenChange = 1;  // m/s

/// Where code has put the object since the last step counts.
Rigid& Placed(Rigid& rigid) {
    rigid.FollowObject();
    return rigid;
}

}  // namespace

Body::Body() : rigid(std::make_unique<Rigid>(*this)) {}
Body::~Body() = default;

void Body::Enabled() {
    WatchPose();
    rigid->Enter();
    TellColliders();
}

void Body::Disabled() {
    while (!rigid->shapes.empty()) {
        Collider& collider = *rigid->shapes.back()->collider;
        collider.Collider::Disabled();
        collider.FollowBody();  // it may have gone to another parent since the last step
    }
    rigid->Leave();
    TellColliders();
}

void Body::Destroyed() {
    ended = true;
    TellColliders();
}

void Body::TellColliders() {
    Owner().ForEachInChildren<Collider>([](Collider& collider) { collider.FollowBody(); });
}

void Body::Moved(MoveCause cause) { rigid->NoteMove(cause); }

void Body::SetKinematic(bool value) {
    if (kinematic == value) return;
    // Bodies above and below must agree on the moment that they show, or the next move by code would tear at joints.
    if (IsLive()) Service<World>().ShowSimulatedPoses();
    kinematic = value;
    rigid->ChangeKind();
}

Vec3 Body::Position() const { return Placed(*rigid).pose.position; }
Quat Body::Rotation() const { return Placed(*rigid).pose.rotation; }

Vec3 Body::Velocity() const { return FromBullet(rigid->bullet.getLinearVelocity()); }

void Body::SetVelocity(Vec3 velocity) {
    if (kinematic || velocity == Velocity()) return;
    rigid->speedJumped |= glm::distance(velocity, Velocity()) > SuddenChange;
    rigid->bullet.setLinearVelocity(ToBullet(velocity));
    WakeUp();
}

Vec3 Body::VelocityAt(Vec3 point) const {
    const btRigidBody& bullet = Placed(*rigid).bullet;
    return FromBullet(bullet.getVelocityInLocalPoint(ToBullet(point) - bullet.getCenterOfMassPosition()));
}

Vec3 Body::AngularVelocity() const { return FromBullet(rigid->bullet.getAngularVelocity()) * Degrees(1); }

void Body::SetAngularVelocity(Vec3 degreesPerSecond) {
    if (kinematic) return;
    rigid->bullet.setAngularVelocity(ToBullet(degreesPerSecond * Radians(1)));
    WakeUp();
}

void Body::AddForce(Vec3 force) {
    if (kinematic) return;
    rigid->bullet.applyCentralForce(ToBullet(force));
    WakeUp();
}

void Body::AddForceAt(Vec3 force, Vec3 point) {
    AddForce(force);
    AddTorque(glm::cross(point - FromBullet(Placed(*rigid).bullet.getCenterOfMassPosition()), force));
}

void Body::AddTorque(Vec3 torque) {
    if (kinematic) return;
    rigid->bullet.applyTorque(ToBullet(torque));
    WakeUp();
}

void Body::MoveBy(Vec3 offset) {
    rigid->askedMove += offset;
    rigid->isAskedToMove = true;
    if (kinematic) Owner().SetPosition(Owner().Position() + offset);
}

bool Body::IsSleeping() const { return !rigid->bullet.isActive(); }
void Body::WakeUp() { rigid->bullet.activate(); }

}  // namespace engine
