// The squares by which the map is explored: a cell is eight of them across, and those count that a truck can get to.
#pragma once

#include <glm/vec2.hpp>

#include "content/world/map/WorldMap.h"

namespace content::world {

struct Square {
    static constexpr int Across = 8;
    static constexpr float Side = CellSize / Across;
    static constexpr float Reach = (Side + 650) / 2;  // from its middle to the walls of its volume

    glm::vec2 Middle() const {
        return {(float(column) - 0.5f) * Side - HalfCell, HalfCell - (float(row) - 0.5f) * Side};
    }
    /// From its middle, along the axis on which the point lies further out.
    float DistanceTo(glm::vec3 point) const;
    bool operator==(const Square&) const = default;

    CellIndex cell;
    int row = 0, column = 0;  // from 1, in the north-west
};

/// Those with a road or a lot in them, and as many more that a road brushes as make the number a multiple of the
/// cells': the game knows the total only as cells times areas, and all of it must be there to be found.
std::vector<Square> ExplorableSquares(const WorldMap& map);

}  // namespace content::world
