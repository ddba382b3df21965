// A cell and its surroundings before anything is built: heights, rivers, woods, fields, and where the towns lie.
// All noise depends on the position in the world alone, so neighbours agree at their edge without any stitching.
#pragma once

#include <span>

#include "content/world/map/WorldMap.h"
#include "content/world/plan/Plane.h"
#include "content/world/plan/country/Biomes.h"

namespace content::world {

struct Town {
    const Place* place;
    Vec3 middle;  // in this cell's frame, also for a town of a neighbour

    bool IsCity() const { return place->kind == PlaceKind::City; }
    /// 0 in the middle, 1 at the town's edge.
    float Outskirts(Vec2 point) const { return distance(point, OnMap(middle)) / place->radius; }
};

struct River {
    std::vector<Vec3> line;
    float width = 0;
};

struct Shore {
    float away = FarAway;  // metres to the nearest river, negative in it; known up to 400 m
    float level = 0;       // of its water
};

class Country {
public:
    Country(const WorldMap& map, CellIndex cell);

    static constexpr float SeaKnownTo = 1250;

    const WorldMap& map;
    const CellIndex cell;

    Vec2 InWorld(Vec2 point) const;  // metres east and south of the world's corner
    float Height(Vec2 point) const;  // of the table, smoothed
    float Slope(Vec2 point) const;
    float Roughness(Vec2 point) const;
    const Biome& BiomeAt(Vec2 point) const;
    Shore ShoreAt(Vec2 point) const;
    float FromSea(Vec2 point) const;  // metres to the sea or a lake, good to 100; known up to SeaKnownTo
    float Watered(Vec2 point) const;  // 0 to 1: oases, and the green strip beside a river in the desert
    float Woods(Vec2 point) const;    // above 0 inside a wood
    float Copses(Vec2 point) const;   // above 0 inside a group of a few trees
    float InTown(Vec2 point) const;   // 1 in the middle of a city or village, 0 at its edge and outside
    float NearSpecialRoad(Vec2 point) const;
    const Town& NearestTown(Vec2 point) const;

    std::span<const Town> Towns() const { return towns; }
    std::span<const Town> SpecialRoads() const { return specialRoads; }
    std::span<const River> Rivers() const { return rivers; }

private:
    struct Reach {
        uint16_t river, segment;
    };

    void AddRiver(const RiverRow& row);
    void MeasureSea();

    std::vector<const Biome*> biomes;  // one for each cell of the world
    std::vector<Town> towns, specialRoads;
    std::vector<River> rivers;
    Buckets<Reach> reaches;
    std::vector<float> fromSea;  // on the points of the table of heights around the cell
};

/// A drop of more than this between two points of a river is a waterfall, too steep to show.
constexpr float SteepestRiver = 40;

}  // namespace content::world
