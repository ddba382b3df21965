/*
 * Fills a coarse grid with rough distances to the nearest road or lot: their squares start at 0,
 * the others at FarAway, and two sweeps then pass the values on.
 */
#include "content/world/plan/roads/RoadDistance.h"

namespace content::world {

RoadDistance::RoadDistance(const Cell& cell) {
    for (const Way& way : cell.roads.ways) {
        for (const Sample& sample : way.samples) {
            // IndexOf clamps, so without the first test a road far outside would count as one on
            // the rim.
            if (Outwards(OnMap(sample.position)) < HalfCell + 100 && sample.depth < 100)
                metres[IndexOf(OnMap(sample.position))] = 0;
        }
    }
    for (const Lot& lot : cell.lots) metres[IndexOf(lot.plot.middle)] = 0;
    // One sweep from each of two opposite corners carries the distances across the grid.
    for (int step : {1, -1}) {
        // The rim is left out, so that all neighbours read below exist.
        const int first = step > 0 ? 1 : Count - 2;
        for (int row = first; row > 0 && row < Count - 1; row += step) {
            for (int column = first; column > 0 && column < Count - 1; column += step) {
                float* here = &metres[row * Count + column];
                const float straight = std::min(here[-step], here[-step * Count]) + Spacing;
                const float diagonal = std::min(here[-step * Count - 1], here[-step * Count + 1]) + Spacing * 1.41f;
                *here = std::min({*here, straight, diagonal});
            }
        }
    }
}

size_t RoadDistance::IndexOf(Vec2 point) {
    // Adding 160.5 rounds to the nearest grid point: 100 m gives 162.1, hence 162, which stands
    // for 125 m.
    const glm::ivec2 index = clamp(glm::ivec2(point / Spacing + Count / 2.f), 0, Count - 1);
    return size_t(index.y) * Count + index.x;
}

}  // namespace content::world
