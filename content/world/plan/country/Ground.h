// Height and colour of the ground at any point of a planned cell.
#pragma once

#include "content/world/plan/Cell.h"

namespace content::world {

constexpr float LotSight = 60;  // metres within which a lot shapes the ground

/// The country, clamped between the banks of all roads, lots and rivers around. `step` is the distance between the
/// points of the mesh that asks: coarse meshes are pressed wider and deeper, so that they never poke through a road.
float GroundHeight(const Cell& cell, Vec2 point, float step = 2);

struct GroundCover {
    Vec3 colour{0};       // linear
    float tilled = 0;     // share of the parcels here that are fields; below 0: lava
    float clearance = 0;  // metres to the nearest paved surface or water, up to RoadNet::Sight
    float grass = 0;      // 0 to 1
    Wild wild = Wild::Lawn;
};
GroundCover CoverAt(const Cell& cell, Vec3 point, Vec3 normal);

/// Above 0 under trees: the country's woods, and copses where they are seen from the road.
float WoodsAt(const Country& country, Vec2 point, float toRoad);
float TreeLineAt(const Country& country, Vec2 point);  // a height

}  // namespace content::world
