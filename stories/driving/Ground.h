// What lies round a point of the world, felt out with rays as far as somebody asks.
#pragma once

#include "engine/physics/Layers.h"
#include "stories/driving/Rig.h"

namespace stories {

class Ground {
public:
    enum class For { Walker, Truck, Rig };

    Ground(Vec3 middle, For whom);

    /// Metres to the nearest obstacle, up to a few; 0 where one can't stand.
    float RoomAt(Vec2 point);

    /// Metres round all obstacles from the nearest of some points.
    class Distances {
    public:
        /// Endless where the search has not come.
        float At(Vec2 point) const;

    private:
        friend class Ground;
        Vec2 corner;
        std::vector<float> metres;
    };
    /// Spreads over all that has so much room. `arrives` is told each point, and answers whether it was looked for;
    /// the search then goes on for `beyond` metres.
    Distances Spread(std::span<const Vec2> from, float room, const std::function<bool(Vec2)>& arrives, float beyond);

private:
    static constexpr int Side = 512;    // metres
    static constexpr int TileSide = 8;  // metres that are felt out at once
    static constexpr int PerMetre = 4;

    bool IsFirm(glm::ivec2 square) const;
    void Feel(glm::ivec2 tile);
    void FeelForWalls(Vec3 from, Vec3 direction);
    void NoteWall(Vec2 point);

    Vec2 corner;
    float level;
    For whom;
    LayerMask obstacles;
    std::vector<bool> isFelt;   // by tile
    std::vector<bool> isFirm;   // by square metre
    std::vector<uint8_t> room;  // in fiftieths of a metre
};

}  // namespace stories
