#include "content/world/map/Squares.h"

#include <algorithm>
#include <cmath>

#include <glm/geometric.hpp>

namespace content::world {
namespace {

std::vector<glm::vec3> DrivenPoints(const WorldMap& map, CellIndex cell) {
    constexpr float Spacing = 100;
    std::vector<glm::vec3> points;
    for (const RoadRow& road : map.roads) {
        if (road.cell != cell || road.kind == RoadClass::Ferry) continue;
        for (size_t i = 1; i < road.points.size(); i++) {
            const glm::vec3 from = road.points[i - 1], way = road.points[i] - from;
            const float steps = std::ceil(glm::length(way) / Spacing);
            for (float step = 0; step < steps; step++) points.push_back(from + way * (step + 0.5f) / steps);
        }
    }
    for (const LotRow& lot : map.lots)
        if (lot.cell == cell) points.push_back(lot.position);
    return points;
}

}  // namespace

float Square::DistanceTo(glm::vec3 point) const {
    return std::max(std::abs(point.x - Middle().x), std::abs(point.z - Middle().y));
}

std::vector<Square> ExplorableSquares(const WorldMap& map) {
    std::vector<std::pair<float, Square>> byDistance;
    size_t cells = 0;
    for (const CellRow& row : map.cells) {
        if (row.region.empty()) continue;
        cells++;
        const std::vector<glm::vec3> points = DrivenPoints(map, row.cell);
        for (int i = 0; i < Square::Across * Square::Across; i++) {
            const Square square{row.cell, i / Square::Across + 1, i % Square::Across + 1};
            float nearest = CellSize;
            for (const glm::vec3& point : points) nearest = std::min(nearest, square.DistanceTo(point));
            byDistance.emplace_back(nearest, square);
        }
    }
    std::ranges::stable_sort(byDistance, {}, &std::pair<float, Square>::first);
    std::vector<Square> squares;
    for (const auto& [distance, square] : byDistance) {
        if (distance > Square::Side / 2 && squares.size() % cells == 0) break;
        squares.push_back(square);
    }
    return squares;
}

}  // namespace content::world
