// The one physical world, and the order of its step.
#pragma once

#include <BulletCollision/BroadphaseCollision/btDbvtBroadphase.h>
#include <BulletCollision/CollisionDispatch/btDefaultCollisionConfiguration.h>
#include <BulletDynamics/ConstraintSolver/btSequentialImpulseConstraintSolver.h>
#include <BulletDynamics/Dynamics/btDiscreteDynamicsWorld.h>

#include "engine/object/Engine.h"
#include "engine/physics/simulation/Rigid.h"
#include "engine/physics/simulation/Touches.h"

namespace engine::simulation {

class World final : public System {
    /// Leaves out two walks over everything that stands still.
    class Dynamics final : public btDiscreteDynamicsWorld {
    public:
        using btDiscreteDynamicsWorld::btDiscreteDynamicsWorld;

    private:
        void saveKinematicState(btScalar) override {}
        void updateAabbs() override;
    };

    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher{&configuration};
    btDbvtBroadphase broadphase;
    btSequentialImpulseConstraintSolver solver;

public:
    World();

    /// With all that code has moved, made or changed taken in: the world to ask.
    static World& UpToDate();

    void Add(Rigid& rigid);
    void Remove(Rigid& rigid);
    void MarkBodyMoved() { bodyMoved = true; }
    void MarkReordered() { reordered = true; }
    /// Ends the blend of all objects for the rest of the frame.
    void ShowSimulatedPoses();
    void WakeSleepersIn(const btDbvtVolume& box);

    uint32_t NewId() { return ++lastId; }
    int64_t StepCount() const { return steps; }

    Dynamics bullet{&dispatcher, &broadphase, &solver, &configuration};
    ShapeTree solids, triggers;
    Touches touches{*this};
    std::vector<Shape*> changedShapes;
    std::vector<Link*> links;
    std::vector<Tyre*> tyres;

private:
    void Run(Stage stage) override;
    void TakeInChanges();
    void PutParentsFirst();
    void Step();
    void EndBrokenJoints();

    std::vector<Rigid*> rigids;
    uint32_t lastId = 0;
    int64_t steps = 0;
    bool bodyMoved = false;
    bool reordered = false;
};

}  // namespace engine::simulation
