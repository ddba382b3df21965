// Tells where the screens have changed since the last frame, so that a processor that paints need not paint them whole.
#pragma once

#include "engine/ui/draw/QuadList.h"

namespace engine {

class ScreenTiles {
public:
    static constexpr int Side = 32;  // pixels

    /// What the screens look like now.
    void Follow(const QuadList& list, glm::ivec2 size);
    /// Most of what they show differs from the last frame.
    bool IsRestless() const { return restless; }
    /// Where they have changed since this was last asked. None of the areas overlap.
    std::vector<Area> TakeChanged();
    /// Where they show anything.
    std::vector<Area> Painted() const;
    /// All of them have changed.
    void Forget() { tiles.clear(); }

private:
    struct Tile {
        uint64_t look = 0;  // a hash of all quads that touch it, in their order
        uint64_t lookBefore = 0;
        bool isStale = true;
    };

    std::vector<Area> Join(bool (*wanted)(const Tile&)) const;

    std::vector<Tile> tiles;  // row by row
    glm::ivec2 size{0}, count{0};
    bool restless = false;
};

/// The pixels that it may touch.
Area BoundsOf(const QuadBatch& batch, std::span<const UiVertex> corners);

}  // namespace engine
