// The triangles of everything that is built to measure for one cell: roads, junctions, barriers, bridges, tunnels,
// yards, signs.
#pragma once

#include "content/kit/Mesh.h"
#include "content/world/plan/Cell.h"

namespace content::world {

/// 0 for squares of 125 m, seen from near by; each further level for squares twice as wide and as far away.
struct Fineness {
    int level = 0;
    bool collision = false;  // only what wheels and bumpers can touch, in its plainest form

    bool Shows(int coarsestLevel) const { return !collision && level <= coarsestLevel; }
};

/// Of a tile of the landscape, or the whole cell.
struct TileSquare {
    Vec2 low{0};
    float size = 0;

    Vec2 Middle() const { return low + size / 2; }
    bool Holds(Vec2 point) const { return all(greaterThanEqual(point, low)) && all(lessThan(point, low + size)); }
    bool Holds(Vec3 point) const { return Holds(OnMap(point)); }
};

struct Surfaces {
    Mesh ground;      // for the ground's shader
    Mesh unpaved;     // the same, where wheels find gravel
    Mesh structures;  // for the buildings' shader
};

/// Each piece belongs to the square that holds its middle, at every level.
Surfaces BuildSurfaces(const Cell& cell, TileSquare square, Fineness fineness);

/// What is seen of the wall round the cell. It stands on the ground of the tile that shows it.
void AddBorderFence(const Cell& cell, TileSquare square, const std::function<float(Vec2)>& heightAt, Mesh& structures);

/// The pieces.
void AddRoads(const Cell& cell, TileSquare square, Fineness fineness, Surfaces& surfaces);
void AddJunctions(const Cell& cell, TileSquare square, Fineness fineness, Surfaces& surfaces);
void AddYards(const Cell& cell, TileSquare square, Fineness fineness, Surfaces& surfaces);
void AddSignBoards(const Cell& cell, TileSquare square, Fineness fineness, Mesh& structures);

}  // namespace content::world
