// What holds for the roads of every cell: their lines, their junctions and the points that traffic follows.
#include <gtest/gtest.h>

#include <set>

#include "content/world/plan/lots/Points.h"
#include "content/world/plan/roads/Traffic.h"
#include "engine/object/Jobs.h"

namespace content::world {
namespace {

std::string Where(Vec3 point) { return " at " + std::to_string(int(point.x)) + ", " + std::to_string(int(point.z)); }

void ForEveryCell(const std::function<void(const Cell&)>& expect) {
    engine::ParallelFor(int(TheMap().cells.size()), [&](int index) {
        const CellRow& row = TheMap().cells[index];
        if (row.region.empty()) return;
        SCOPED_TRACE("cell " + row.cell.Name());
        Cell cell = PlanRoadsAndLots(TheMap(), row.cell);
        cell.roads.OpenMouths();
        expect(cell);
    });
}

TEST(RoadPlan, NoStraightIsEndless) {
    constexpr float Longest = 2500, Straight = 0.07f;  // metres; the sine of four degrees
    ForEveryCell([&](const Cell& cell) {
        for (const Way& way : cell.roads.ways) {
            for (float from = 0; from + Longest < way.Length(); from += 50) {
                float left = 0, right = 0;
                for (float along = from; along < from + Longest; along += 10) {
                    const float turned = dot(way.At(along).ahead, RightOf(way.At(from).ahead));
                    left = std::min(left, turned);
                    right = std::max(right, turned);
                }
                const Vec3 start = way.At(from).position;
                if (Outwards(OnMap(start)) < HalfCell - Longest) ASSERT_GT(right - left, Straight) << Where(start);
            }
        }
    });
}

/// Such a kerb would be a scrap of pavement in the middle of a junction.
TEST(RoadPlan, EveryCornerOfAJunctionHasLandBehindIt) {
    ForEveryCell([](const Cell& cell) {
        for (const Mouth& mouth : cell.roads.mouths) {
            if (!cell.roads.ways[mouth.way].IsMain() || Outwards(OnMap(mouth.middle)) > HalfCell) continue;
            for (int hand : {0, 1}) {
                const std::vector<Vec3>& rim = mouth.rims[hand];
                for (size_t i = 2; i + 2 < rim.size(); i++) {
                    const Vec2 out = RightOf(normalize(OnMap(rim[i + 1] - rim[i - 1]))) * (hand ? 1.f : -1.f);
                    EXPECT_FALSE(cell.roads.IsPaved(OnMap(rim[i]) + out * 0.5f)) << Where(rim[i]);
                    EXPECT_TRUE(cell.roads.IsPaved(OnMap(rim[i]) - out * 0.5f)) << Where(rim[i]);
                }
            }
        }
    });
}

std::set<int> Reachable(const std::vector<std::vector<int>>& links, int from) {
    std::set<int> reached{from};
    for (std::vector<int> open{from}; !open.empty();) {
        const int point = open.back();
        open.pop_back();
        for (int next : links[point])
            if (reached.insert(next).second) open.push_back(next);
    }
    return reached;
}

/// Some places of one cell are joined only by roads through a neighbour.
TEST(RoadPlan, TrafficFindsEveryCargoGateThatARoadOfTheCellLeadsTo) {
    constexpr float ArrivalRadius = 7;
    ForEveryCell([&](const Cell& cell) {
        const std::vector<TrafficPoint> points = PlanTraffic(cell).points;
        std::vector<std::vector<int>> forwards(points.size()), bothWays(points.size());
        std::set<std::string> names;
        for (int index = 0; index < int(points.size()); index++) {
            const TrafficPoint& point = points[index];
            ASSERT_TRUE(point.name.ends_with("_Lane_0") || point.name.ends_with("_Lane_1")) << point.name;
            ASSERT_TRUE(names.insert(point.name).second) << point.name;
            for (int next : point.followers) {
                EXPECT_GT(distance(point.position, points[next].position), ArrivalRadius) << Where(point.position);
                forwards[index].push_back(next);
                bothWays[index].push_back(next);
                bothWays[next].push_back(index);
            }
        }
        std::map<std::string, int> gates;
        for (PlacePoints& place : PointsOf(cell)) {
            for (const PlacePoint& gate : place.lists["cargoEnter"]) {
                const auto away = [&](const TrafficPoint& point) { return distance(point.position, gate.position); };
                gates[place.id] = int(std::ranges::min_element(points, {}, away) - points.begin());
                EXPECT_LT(away(points[gates[place.id]]), 50) << place.id;
            }
        }
        for (const auto& [from, start] : gates) {
            const std::set<int> joined = Reachable(bothWays, start), driven = Reachable(forwards, start);
            for (const auto& [to, goal] : gates)
                EXPECT_EQ(driven.contains(goal), joined.contains(goal)) << from << " to " << to;
        }
    });
}

}  // namespace
}  // namespace content::world
