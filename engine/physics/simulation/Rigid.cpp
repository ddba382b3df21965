#include "engine/physics/simulation/Rigid.h"

#include "engine/physics/simulation/Link.h"
#include "engine/physics/simulation/Tyre.h"
#include "engine/physics/simulation/World.h"

namespace engine::simulation {
namespace {

constexpr float Step = Time::PhysicsStep;
constexpr float SleepSpeed = 0.05f;  // m/s and rad/s

/// Within what rounding does to a pose at the edge of the world.
bool IsAlmostAt(const Pose& a, const Pose& b) {
    return glm::distance(a.position, b.position) < 0.005f && std::abs(glm::dot(a.rotation, b.rotation)) > 0.999999f;
}

/// A rig that stands trembles by its rounding for ever. Nobody sees that, but it would keep the picture from resting.
bool LooksTheSame(const Pose& a, const Pose& b) {
    constexpr float UnseenWay = 1e-4f, UnseenTurn = 1e-5f;  // metres; radians
    return glm::distance(a.position, b.position) < UnseenWay && glm::length(a.rotation - b.rotation) < UnseenTurn / 2;
}

btVector3 FreeAxes(int constraints, int flagOfX) {
    const auto isFree = [&](int axis) { return constraints & (flagOfX << axis) ? 0.0f : 1.0f; };
    return {isFree(0), isFree(1), isFree(2)};
}

}  // namespace

Rigid::Rigid(Body& body) : body(body), bullet(1, nullptr, &form, {1, 1, 1}) {
    bullet.setUserPointer(this);
    bullet.setFlags(bullet.getFlags() | BT_DISABLE_WORLD_GRAVITY);
    bullet.setSleepingThresholds(SleepSpeed, SleepSpeed);
}

void Rigid::Enter() {
    world = &Service<World>();
    world->Add(*this);
    body.Owner().SetSimulatedOnItsOwn(IsDynamic());
    needsRebuild = wasMoved = true;
    FollowObject();
}

void Rigid::Leave() {
    FollowObject();
    Show(1);
    while (!links.empty()) links.back()->Detach();
    while (!tyres.empty()) tyres.back()->Detach();
    if (bullet.isInWorld()) world->bullet.removeRigidBody(&bullet);
    body.Owner().SetSimulatedOnItsOwn(false);
    std::exchange(world, nullptr)->Remove(*this);
}

void Rigid::Add(Shape& shape) {
    shapes.push_back(&shape);
    needsRebuild |= shape.stopsBodies;
}

void Rigid::Remove(Shape& shape) {
    std::erase(shapes, &shape);
    if (!shape.stopsBodies) return;
    // Its form may be gone before the next step, so Bullet has to forget the body now.
    if (bullet.isInWorld()) world->bullet.removeRigidBody(&bullet);
    needsRebuild = true;
}

void Rigid::NoteMove(MoveCause cause) {
    if (!world || isShowing) return;
    if (cause == MoveCause::NewParent) {
        gotNewParent = true;
        world->MarkReordered();
    } else {
        wasMoved = true;
    }
    world->MarkBodyMoved();
}

void Rigid::ChangeKind() {
    bullet.setLinearVelocity({0, 0, 0});
    bullet.setAngularVelocity({0, 0, 0});
    bullet.clearForces();
    needsRebuild = true;
    lastPose = pose;
    if (world) body.Owner().SetSimulatedOnItsOwn(IsDynamic());
}

void Rigid::FollowObject() {
    if (world && !wasMoved && !gotNewParent) return;
    const Pose now = Pose::Of(body.Owner());
    const bool jumped = !world || wasMoved || !IsAlmostAt(now, shownPose);
    wasMoved = gotNewParent = false;
    if (!jumped) return;

    pose = lastPose = shownPose = now;
    Place();
    bullet.activate(true);
    for (Shape* shape : shapes) shape->FollowRigid();
}

void Rigid::Place() {
    const btTransform atCentre = pose.Transform() * Pose{centre}.Transform();
    bullet.setWorldTransform(atCentre);
    bullet.setInterpolationWorldTransform(atCentre);
    bullet.updateInertiaTensor();
    if (bullet.isInWorld()) world->bullet.updateSingleAabb(&bullet);
}

btTransform Rigid::ObjectTransform() const { return pose.Transform(); }

btTransform Rigid::FromCentre(const Pose& inObject) const {
    return Pose{inObject.position - centre, inObject.rotation}.Transform();
}

void Rigid::Rebuild() {
    needsRebuild = false;
    if (bullet.isInWorld()) world->bullet.removeRigidBody(&bullet);
    for (int i = form.getNumChildShapes() - 1; i >= 0; --i) form.removeChildShapeByIndex(i);
    form.recalculateLocalAabb();
    for (Shape* shape : shapes) {
        if (!shape->stopsBodies) continue;
        form.addChildShape(FromCentre(shape->inRigid), shape->geometry.form.get());
        bullet.setFriction(shape->collider->friction);
    }

    builtMass = body.mass;
    ASSERT(builtMass > 0, "the mass of ", body.Owner().name);
    btVector3 inertia(builtMass, builtMass, builtMass);
    const bool isBall =
        form.getNumChildShapes() == 1 && form.getChildShape(0)->getShapeType() == SPHERE_SHAPE_PROXYTYPE;
    if (form.getNumChildShapes() > 0)
        (isBall ? form.getChildShape(0) : &form)->calculateLocalInertia(builtMass, inertia);
    bullet.setMassProps(IsDynamic() ? builtMass : 0, IsDynamic() ? inertia : btVector3(0, 0, 0));
    bullet.setCollisionFlags(IsDynamic() ? 0 : btCollisionObject::CF_KINEMATIC_OBJECT);
    Place();

    const int group = IsDynamic() ? btBroadphaseProxy::DefaultFilter : btBroadphaseProxy::StaticFilter;
    const int meets = IsDynamic() ? btBroadphaseProxy::AllFilter : ~btBroadphaseProxy::StaticFilter;
    world->bullet.addRigidBody(&bullet, group, form.getNumChildShapes() > 0 ? meets : 0);
    bullet.activate(true);
}

void Rigid::BeforeSimulation() {
    const Vec3 wantedCentre = body.centerOfMass * SteadyScale(body.Owner());
    needsRebuild |= body.mass != builtMass || glm::distance(wantedCentre, centre) > 0.002f;
    if (needsRebuild) {
        centre = wantedCentre;
        Rebuild();
    }
    if (!tyres.empty()) bullet.activate();
    MoveAsAsked();
    if (IsDynamic()) Restrain();
    lastVelocity = bullet.getLinearVelocity();
    lastSpin = bullet.getAngularVelocity();
}

void Rigid::MoveAsAsked() {
    const btVector3 velocity = ToBullet(std::exchange(askedMove, {})) / Step;
    if (!IsDynamic()) {
        bullet.setLinearVelocity(velocity);
    } else if (isAskedToMove) {
        bullet.setLinearVelocity({velocity.x(), bullet.getLinearVelocity().y(), velocity.z()});
    }
    if (std::exchange(isAskedToMove, false)) bullet.activate(true);
}

void Rigid::Restrain() {
    bullet.setLinearFactor(FreeAxes(body.constraints, Constraints::PositionX));
    bullet.setAngularFactor(FreeAxes(body.constraints, Constraints::RotationX));
    const btVector3 gravity(0, body.useGravity ? -Gravity : 0, 0);
    if (gravity != bullet.getGravity()) bullet.activate();
    bullet.setGravity(gravity);

    bullet.setLinearVelocity(bullet.getLinearVelocity() * bullet.getLinearFactor() / (1 + body.drag * Step));
    const btVector3 spin = bullet.getAngularVelocity() * bullet.getAngularFactor() / (1 + body.angularDrag * Step);
    const float fastest = Radians(body.maxAngularSpeed);
    bullet.setAngularVelocity(spin.length() > fastest ? spin.normalized() * fastest : spin);
}

void Rigid::AfterSimulation() {
    speedJumped = false;
    lastPose = pose;
    if (!IsDynamic() || !bullet.isActive()) return;
    const btTransform& atCentre = bullet.getWorldTransform();
    pose = {FromBullet(atCentre * ToBullet(-centre)), FromBullet(atCentre.getRotation())};
    for (Shape* shape : shapes) shape->FollowRigid();
}

void Rigid::Show(float blend) {
    if (!IsDynamic()) return;
    Pose wanted = pose;
    if (blend < 1 && lastPose != pose)
        wanted = {Lerp(lastPose.position, pose.position, blend), Slerp(lastPose.rotation, pose.rotation, blend)};
    if (LooksTheSame(wanted, shownPose)) return;
    shownPose = wanted;
    isShowing = true;
    body.Owner().SetSimulatedPose(wanted.position, wanted.rotation);
    isShowing = false;
}

Shape* Rigid::Part(int index) const {
    if (index < 0 || index >= form.getNumChildShapes()) return nullptr;
    return static_cast<Shape*>(form.getChildShape(index)->getUserPointer());
}

bool Rigid::IgnoresBodyOf(const Shape& shape) const {
    if (!shape.rigid) return false;
    return shape.rigid == this ||
           std::ranges::any_of(links, [&](const Link* link) { return link->Hides(*shape.rigid); });
}

}  // namespace engine::simulation
