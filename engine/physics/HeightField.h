// Ground as square tiles of heights, with the weights of its ground layers.
#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <vector>

#include "engine/assets/Bytes.h"
#include "engine/object/Maths.h"

namespace engine {

inline constexpr int MostGroundLayers = 8;

/// The share of each ground layer at one place.
using GroundWeights = std::array<float, MostGroundLayers>;

struct HeightTile {
    /// Baked heights are rounded to multiples of this.
    float HeightStep() const { return size / float(squares) / 64; }

    Vec2 low;                     // m: its corner with the least x and z
    float size = 0;               // m along each side
    int squares = 0;              // along each side. A square is cut from its corner (x, z) to (x + 1, z + 1)
    std::vector<float> heights;   // (squares + 1)², rows by z
    std::vector<uint32_t> holes;  // squares left out: z × squares + x, ascending
    uint8_t layer = 0;            // of the whole tile, if it has no weights
    std::vector<std::array<uint8_t, MostGroundLayers>> weights;  // none, or one for each height; 255 is all
};

/// Its tiles may differ in size, but do not overlap.
class HeightField {
public:
    using Triangle = std::array<Vec3, 3>;

    explicit HeightField(std::vector<HeightTile> tiles);

    static constexpr std::string_view assetType = "height field";
    void Encode(ByteWriter& writer) const;
    static HeightField Decode(ByteReader& reader);

    const std::vector<HeightTile>& Tiles() const { return tiles; }
    const Bounds& Extent() const { return extent; }
    /// None where there is no tile.
    std::optional<GroundWeights> WeightsAt(Vec2 place) const;
    /// Visits at least the triangles that reach into the box.
    void ForTriangles(const Bounds& box, const std::function<void(Triangle&)>& visit) const;

private:
    glm::ivec2 BucketOf(Vec2 place) const;

    std::vector<HeightTile> tiles;
    std::vector<Bounds> tileBounds;
    Bounds extent;
    std::vector<std::vector<int>> buckets;  // the tiles over each square of a coarse grid
    int bucketsAcross = 1;
};

}  // namespace engine
