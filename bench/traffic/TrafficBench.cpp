// Thirty cars on a highway against the player's rig on the same spot: what each adds to a frame of the bare cell.
#include "bench/support/Ratio.h"
#include "engine/assets/Assets.h"
#include "engine/assets/SceneLoader.h"
#include "engine/object/Engine.h"
#include "game/spawn/SpawnManager.h"
#include "game/vehicle/assembly/Assembly.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/world/traffic/Traffic.h"

namespace {

using namespace game;
using namespace content::world;

constexpr char Cell[] = "2.4";
constexpr Vec2 Spot{1875, -200};

/// The rig stands beside the highway, so that no queue forms behind it.
class Highway {
public:
    Highway() {
        Object& root = Object::Create("Root");
        SpawnManager& spawned = root.Add<SpawnManager>();
        Service<Assets>().MountDeliveredGroups();
        const RoutineHandle building = StartRoutine(AsRoutine([&]() -> Routine {
            co_await Service<SceneLoader>().Load(SceneKey(Cell), LoadMode::Additive);
            Lanes lanes(co_await Handle<TrafficPoints>(TrafficKey(Cell)));
            const auto away = [](const TrafficPoint& at) {
                return glm::distance(Vec2(at.position.x, at.position.z), Spot);
            };
            const auto point = int(std::ranges::min_element(lanes.Points(), {}, away) - lanes.Points().begin());
            const Quat heading = LookRotation(lanes.Heading(point));
            const Vec3 ground = lanes[point].position + heading * Axis::Right * 7.0f;
            spawned.currentTruckPool = co_await SpawnTruck(std::string(content::TruckRows[0].id), ground, heading);
            trailer = co_await SpawnTrailer(std::string(content::TrailerRows[0].id),
                                            ground - heading * Axis::Forward * 8.0f, heading);
            traffic = root.Add<Traffic>(std::move(lanes), co_await CarModels::Load(root));
        }));
        while (building.IsRunning()) engine.RunFrame(Time::PhysicsStep);
    }

    void Measure(benchmark::State& state) {
        for (int frame = 0; frame < 1500; ++frame) engine.RunFrame(Time::PhysicsStep);
        double cars = 0;
        for (auto _ : state) {
            engine.RunFrame(Time::PhysicsStep);
            cars += double(traffic->Cars().size());
        }
        state.counters["cars"] = benchmark::Counter(cars, benchmark::Counter::kAvgIterations);
    }

    Engine engine;
    Shared<TrailerPool> trailer;
    Ref<Traffic> traffic;
};

void TheRig(benchmark::State& state) { Highway().Measure(state); }

void TheRigAndThirtyCars(benchmark::State& state) {
    Highway highway;
    highway.traffic->numberOfVehicles = 30;
    highway.Measure(state);
}

void TheBareCell(benchmark::State& state) {
    Highway highway;
    SpawnManager::Instance->currentTruckPool->SetActive(false);
    highway.trailer->SetActive(false);
    highway.Measure(state);
}

BENCHMARK(TheBareCell)->Iterations(10000);
BENCHMARK(TheRig)->Iterations(10000);
BENCHMARK(TheRigAndThirtyCars)->Iterations(10000);
RATIO(TheRigAndThirtyCars, TheRig);  // below 2 as long as the cars are the cheaper half
RATIO(TheBareCell, TheRig);

}  // namespace
