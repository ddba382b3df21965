// The simulated side of a Body. Bullet's body stands at the centre of mass; everything here speaks of the object.
#pragma once

#include <BulletCollision/CollisionShapes/btCompoundShape.h>
#include <BulletDynamics/Dynamics/btRigidBody.h>

#include "engine/physics/Body.h"
#include "engine/physics/simulation/Bullet.h"

namespace engine::simulation {

class Link;
class Shape;
class Tyre;
class World;

class Rigid {
public:
    explicit Rigid(Body& body);
    static Rigid& Of(const Body& body) { return *body.rigid; }

    void Enter();
    void Leave();
    bool IsDynamic() const { return !body.IsKinematic(); }

    void Add(Shape& shape);
    void Remove(Shape& shape);
    void MarkReshaped() { needsRebuild = true; }
    void NoteMove(MoveCause cause);
    void ChangeKind();
    /// Takes a pose that code has given the object.
    void FollowObject();

    void BeforeSimulation();
    void AfterSimulation();
    /// Puts the object between the last two steps; 1 is the last.
    void Show(float blend);
    bool Interpolates() const { return body.interpolate || (above && above->Interpolates()); }

    btTransform ObjectTransform() const;
    btTransform FromCentre(const Pose& inObject) const;
    /// The shape that a contact of Bullet's body names by number.
    Shape* Part(int index) const;
    bool IgnoresBodyOf(const Shape& shape) const;

    Body& body;
    btCompoundShape form{false};
    btRigidBody bullet;
    Pose pose;
    Rigid* above = nullptr;  // the nearest body among the object's parents
    int depth = 0;
    std::vector<Shape*> shapes;
    std::vector<Link*> links;
    std::vector<Tyre*> tyres;
    btVector3 lastVelocity{0, 0, 0}, lastSpin{0, 0, 0};  // before the step's contacts
    Vec3 askedMove;
    bool isAskedToMove = false;
    bool speedJumped = false;

private:
    void Rebuild();
    void Place();
    void MoveAsAsked();
    void Restrain();

    World* world = nullptr;  // while it is switched on
    Pose lastPose, shownPose;
    Vec3 centre;  // of mass, in metres from the object
    float builtMass = 0;
    bool needsRebuild = true;
    bool wasMoved = false;
    bool gotNewParent = false;
    bool isShowing = false;
};

}  // namespace engine::simulation
