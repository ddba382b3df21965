#include "bench/support/Ratio.h"
#include "content/world/Records.h"
#include "engine/assets/Assets.h"
#include "engine/navigation/NavMesh.h"

namespace engine {
namespace {

struct WorldRoutes {
    /// Twice to the farthest point that can be reached: the two ends of the world's longest route.
    WorldRoutes() {
        const std::vector<Vec3> points = mesh->Triangles();
        longest.corners = {points.front()};
        for (int round = 0; round < 2; ++round) {
            const Vec3 start = longest.corners.back();
            for (size_t i = 0; i < points.size(); i += points.size() / 100)
                if (NavPath path = mesh->FindPath(start, points[i]); path.Length() > longest.Length()) longest = path;
        }
    }

    Engine engine;
    Handle<NavMesh> mesh = Service<Assets>().LoadNow<NavMesh>(content::world::RouteMeshKey);
    NavPath longest;
};

const WorldRoutes& World() {
    static const WorldRoutes& world = *new WorldRoutes();
    return world;
}

void LongestRoute(benchmark::State& state) {
    const std::vector<Vec3>& corners = World().longest.corners;
    for (auto _ : state) benchmark::DoNotOptimize(World().mesh->FindPath(corners.front(), corners.back()));
    state.counters["corners"] = double(corners.size());
}

void RouteRoundOneCorner(benchmark::State& state) {
    const std::vector<Vec3>& corners = World().longest.corners;
    for (auto _ : state) benchmark::DoNotOptimize(World().mesh->FindPath(corners[0], corners[2]));
}

void ThirtyObstaclesInAndOut(benchmark::State& state) {
    const std::vector<Vec3>& corners = World().longest.corners;
    std::vector<NavBox> obstacles;
    for (size_t i = 0; i < 30; ++i) obstacles.push_back({corners[i * corners.size() / 30], Vec3(10)});
    for (auto _ : state) {
        World().mesh->SetCutsAndJumps(obstacles, {});
        World().mesh->SetCutsAndJumps({}, {});
    }
}

BENCHMARK(LongestRoute)->Unit(benchmark::kMillisecond);
BENCHMARK(RouteRoundOneCorner)->Unit(benchmark::kMillisecond);
BENCHMARK(ThirtyObstaclesInAndOut)->Unit(benchmark::kMillisecond);
RATIO(LongestRoute, RouteRoundOneCorner);
RATIO(ThirtyObstaclesInAndOut, LongestRoute);

}  // namespace
}  // namespace engine
