// The country of the whole world, for the pictures that cover it.
#pragma once

#include "content/world/plan/Cell.h"

namespace content::minimap {

class Countries {
public:
    struct Point {
        const world::Country& country;
        vec2 position;  // in its cell
    };

    // The open ocean has no country of its own, and is drawn by that of its neighbour.
    Countries() {
        for (const world::CellRow& row : world::TheMap().cells)
            all.emplace_back(world::TheMap(), world::CellIndex{row.cell.row, row.cell.column - row.region.empty()});
    }

    /// uv (0, 0) is the world's north-west corner.
    Point At(vec2 uv) const {
        const vec2 inCells = uv * vec2(world::CellColumns, world::CellRows);
        const world::Country& country = all[size_t(int(inCells.y) * world::CellColumns + int(inCells.x))];
        return {country, (inCells * world::CellSize - country.InWorld({0, 0})) * vec2(1, -1)};
    }

private:
    std::vector<world::Country> all;
};

}  // namespace content::minimap
