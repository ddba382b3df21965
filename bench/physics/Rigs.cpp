// Eight rigs, 80 wheels, among 5000 things that stand still.
#include <btBulletDynamicsCommon.h>

#include "bench/support/Ratio.h"
#include "engine/object/Engine.h"
#include "samples/physics/rig/PlainRig.h"

namespace {

using namespace engine;

constexpr int RigCount = 8;
constexpr Vec3 GroundSize{4000, 2, 4000}, HouseSize{8, 6, 8};

std::vector<Vec3> HousePlaces() {
    std::vector<Vec3> places;
    for (int i = 0; i < 5000; ++i) places.emplace_back(100 + i % 50 * 30, 3, i / 50 * 30 - 1500);
    return places;
}

Vec3 RigPlace(int number) { return {number * -40, 0, 0}; }

void AddBox(Vec3 middle, Vec3 size) {
    BoxCollider& box = Object::Create("Box").Add<BoxCollider>();
    box.center = middle;
    box.size = size;
}

void Step(benchmark::State& state, bool withWheels) {
    Engine engine;
    AddBox({0, -1, 0}, GroundSize);
    for (const Vec3& place : HousePlaces()) AddBox(place, HouseSize);
    for (int i = 0; i < RigCount; ++i) {
        samples::PlainRig& rig = samples::PlainRig::Build(RigPlace(i), Euler({}), 15000);
        rig.gas = 0.1f;
        rig.steer = -20;
        if (withWheels) continue;
        for (const Ref<Wheel>& wheel : rig.wheels) wheel->SetEnabled(false);
        rig.truck->useGravity = rig.trailer->useGravity = false;
        rig.truck->drag = rig.trailer->drag = 0;
        rig.SetSpeed(1);
    }
    for (int i = 0; i < 100; ++i) engine.RunFrame(Time::PhysicsStep);
    for (auto _ : state) engine.RunFrame(Time::PhysicsStep);
}

void EightRigs(benchmark::State& state) { Step(state, true); }
void EightRigsWithoutWheels(benchmark::State& state) { Step(state, false); }

/// The same place in the bare library.
struct BareWorld {
    BareWorld() {
        Add(ground, {0, -1, 0});
        for (const Vec3& place : HousePlaces()) Add(house, place);
        world.setForceUpdateAllAabbs(false);
    }
    ~BareWorld() {
        for (btRigidBody& body : bodies) world.removeRigidBody(&body);
    }
    btRigidBody& Add(btCollisionShape& shape, Vec3 at, float mass = 0) {
        btRigidBody& body = bodies.emplace_back(mass, nullptr, &shape, btVector3(2, 4, 2) * mass);
        body.setWorldTransform(btTransform(btQuaternion::getIdentity(), {at.x, at.y, at.z}));
        world.addRigidBody(&body);
        return body;
    }

    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher{&configuration};
    btDbvtBroadphase broadphase;
    btSequentialImpulseConstraintSolver solver;
    btDiscreteDynamicsWorld world{&dispatcher, &broadphase, &solver, &configuration};
    btBoxShape ground{btVector3(GroundSize.x, GroundSize.y, GroundSize.z) / 2};
    btBoxShape house{btVector3(HouseSize.x, HouseSize.y, HouseSize.z) / 2};
    btBoxShape vehicle{{1.2f, 0.5f, 3}};
    std::deque<btRigidBody> bodies;
};

void EightyBareRays(benchmark::State& state) {
    BareWorld bare;
    for (auto _ : state) {
        for (int i = 0; i < RigCount * 10; ++i) {
            const btVector3 hub(RigPlace(i / 10).x + float(i % 2), 0.65f, float(i % 10));
            btCollisionWorld::ClosestRayResultCallback ray(hub, hub - btVector3(0, 0.8f, 0));
            bare.world.rayTest(ray.m_rayFromWorld, ray.m_rayToWorld, ray);
            benchmark::DoNotOptimize(ray.m_closestHitFraction);
        }
    }
}

/// Sixteen of the library's own vehicles with as many wheels, and no joints.
void BareVehicles(benchmark::State& state) {
    BareWorld bare;
    btDefaultVehicleRaycaster caster(&bare.world);
    const btRaycastVehicle::btVehicleTuning tuning;
    std::deque<btRaycastVehicle> vehicles;
    for (int i = 0; i < 2 * RigCount; ++i) {
        btRigidBody& body = bare.Add(bare.vehicle, RigPlace(i) + Axis::Up * 1.3f, 10000);
        body.setActivationState(DISABLE_DEACTIVATION);
        btRaycastVehicle& vehicle = vehicles.emplace_back(tuning, &body, &caster);
        vehicle.setCoordinateSystem(0, 1, 2);
        for (int wheel = 0; wheel < 4 + i % 2 * 2; ++wheel) {
            const btVector3 hub(wheel % 2 ? 1 : -1, -0.6f, wheel < 2 ? 2 : wheel < 4 ? -2 : 0);
            btWheelInfo& info = vehicle.addWheel(hub, {0, -1, 0}, {-1, 0, 0}, 0.3f, 0.5f, tuning, false);
            info.m_suspensionStiffness = 20;
            info.m_maxSuspensionForce = 1e6f;
        }
        bare.world.addAction(&vehicle);
    }
    for (auto _ : state) bare.world.stepSimulation(Time::PhysicsStep, 0);
    for (btRaycastVehicle& vehicle : vehicles) bare.world.removeAction(&vehicle);
}

BENCHMARK(EightRigs);
BENCHMARK(EightRigsWithoutWheels);
BENCHMARK(EightyBareRays);
BENCHMARK(BareVehicles);
RATIO(EightRigs, BareVehicles);
RATIO(EightRigs, EightyBareRays);
RATIO(EightRigs, EightRigsWithoutWheels);

}  // namespace
