/*
 * Estimates how far a point of the world lies from the water's edge, and how deep the water is,
 * from the coarse table of heights. The constructor smooths two tables once, one of land against
 * water and one of depths, and both are then read through the spline in ValueAt. Inland divides
 * the land value by its slope to get metres.
 */
#include "content/minimap/Coast.h"

#include "content/world/map/WorldMap.h"

namespace content::minimap {
namespace {

using world::WorldMap;

/// Each point becomes the mean of its surroundings.
template <class Value>
std::vector<float> Smoothed(Value value) {
    // They add up to 16, so the two directions together give the 256 divided by below. HeightAt is
    // asked for points up to two outside the table.
    constexpr float Weights[] = {1, 4, 6, 4, 1};
    const WorldMap& map = world::TheMap();
    std::vector<float> table;
    for (int row = 0; row < map.heightCount.y; row++) {
        for (int column = 0; column < map.heightCount.x; column++) {
            float sum = 0;
            for (int down = -2; down <= 2; down++)
                for (int right = -2; right <= 2; right++)
                    sum += Weights[down + 2] * Weights[right + 2] * value(map.HeightAt(column + right, row + down));
            table.push_back(sum / 256);
        }
    }
    return table;
}

}  // namespace

// Cutting heights to -1 and 1 lets land and water pull equally: a peak of 300 m beside water 5 m
// deep counts as 1 against -1, and doesn't push the shore out to sea. Land counts as depth 0.
Coast::Coast()
    : land(Smoothed([](float height) { return std::clamp(height, -1.f, 1.f); })),
      depths(Smoothed([](float height) { return std::max(-height, 0.f); })) {}

float Coast::Inland(vec2 uv) const {
    const vec2 step = 0.25f / vec2(world::TheMap().heightCount - 1);
    const auto rise = [&](vec2 way) { return ValueAt(land, uv + way) - ValueAt(land, uv - way); };
    // Each rise spans a quarter step both ways, half a spacing in all, which makes the slope one
    // per metre.
    const float slope = length(vec2(rise({step.x, 0}), rise({0, step.y}))) / (0.5f * WorldMap::HeightSpacing);
    const vec2 kilometres = uv * vec2(world::CellColumns, world::CellRows) * (world::CellSize / 1000);
    // The least slope keeps flat stretches from dividing by nearly 0: a value of 1 gives 2000 m at
    // most. Hills then makes the shore wander.
    return ValueAt(land, uv) / std::max(slope, 0.0005f) + 170 * Hills(kilometres / 1.7f, 2);
}

// A cubic spline, or the squares of the table would still show.
float Coast::ValueAt(const std::vector<float>& table, vec2 uv) {
    const glm::ivec2 count = world::TheMap().heightCount;
    const vec2 grid = clamp(uv, 0.f, 1.f) * vec2(count - 1);
    // Stopping one short of the last point lets t reach 1 at the far edge.
    const glm::ivec2 corner = min(glm::ivec2(grid), count - 2);
    const vec2 t = grid - vec2(corner);
    // The four weights add up to 1. On a point of the table they are 1/6, 4/6, 1/6 and 0, so the
    // curve passes near the table's values, not through them.
    const auto weights = [](float part) {
        const float rest = 1 - part;
        return std::array{rest * rest * rest / 6, (4 - 6 * part * part + 3 * part * part * part) / 6,
                          (4 - 6 * rest * rest + 3 * rest * rest * rest) / 6, part * part * part / 6};
    };
    const std::array across = weights(t.x), along = weights(t.y);
    float sum = 0;
    for (int down = 0; down < 4; down++) {
        for (int right = 0; right < 4; right++) {
            const glm::ivec2 point = clamp(corner + glm::ivec2(right, down) - 1, glm::ivec2(0), count - 1);
            sum += across[right] * along[down] * table[size_t(point.y * count.x + point.x)];
        }
    }
    return sum;
}

}  // namespace content::minimap
