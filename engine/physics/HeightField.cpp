#include "engine/physics/HeightField.h"

#include "engine/object/Log.h"

#include "engine/assets/Deltas.h"

namespace engine {
namespace {

Vec2 Flat(Vec3 point) { return {point.x, point.z}; }

Bounds BoundsOf(const HeightTile& tile) {
    const auto [lowest, highest] = std::ranges::minmax(tile.heights);
    return {{tile.low.x, lowest, tile.low.y}, {tile.low.x + tile.size, highest, tile.low.y + tile.size}};
}

bool Overlap(const Bounds& a, const Bounds& b) {
    return glm::all(glm::lessThanEqual(a.min, b.max)) && glm::all(glm::lessThanEqual(b.min, a.max));
}

/// In squares from the tile's low corner.
Vec2 InSquares(const HeightTile& tile, Vec2 place) { return (place - tile.low) * (float(tile.squares) / tile.size); }

glm::ivec2 SquareOf(const HeightTile& tile, Vec2 place) {
    return glm::clamp(InSquares(tile, place), Vec2(0), Vec2(float(tile.squares - 1)));
}

Vec3 Corner(const HeightTile& tile, int x, int z) {
    const Vec2 place = tile.low + Vec2(x, z) * (tile.size / float(tile.squares));
    return {place.x, tile.heights[z * (tile.squares + 1) + x], place.y};
}

void VisitSquares(const HeightTile& tile, const Bounds& box, const std::function<void(HeightField::Triangle&)>& visit) {
    const glm::ivec2 first = SquareOf(tile, Flat(box.min)), last = SquareOf(tile, Flat(box.max));
    for (int z = first.y; z <= last.y; ++z) {
        for (int x = first.x; x <= last.x; ++x) {
            if (std::ranges::binary_search(tile.holes, uint32_t(z * tile.squares + x))) continue;
            const Vec3 near = Corner(tile, x, z), far = Corner(tile, x + 1, z + 1);
            HeightField::Triangle halves[] = {{near, Corner(tile, x, z + 1), far}, {near, far, Corner(tile, x + 1, z)}};
            for (HeightField::Triangle& half : halves) {
                const auto [lowest, highest] = std::minmax({half[0].y, half[1].y, half[2].y});
                if (lowest <= box.max.y && highest >= box.min.y) visit(half);
            }
        }
    }
}

GroundWeights WeightsIn(const HeightTile& tile, Vec2 place) {
    GroundWeights weights{};
    if (tile.weights.empty()) {
        weights[tile.layer] = 1;
        return weights;
    }
    const glm::ivec2 square = SquareOf(tile, place);
    const Vec2 within = InSquares(tile, place) - Vec2(square);
    for (const glm::ivec2& step : {glm::ivec2(0, 0), {1, 0}, {0, 1}, {1, 1}}) {
        const Vec2 nearness = 1.0f - glm::abs(within - Vec2(step));
        const auto& corner = tile.weights[(square.y + step.y) * (tile.squares + 1) + square.x + step.x];
        for (int i = 0; i < MostGroundLayers; ++i) weights[i] += nearness.x * nearness.y * float(corner[i]) / 255;
    }
    return weights;
}

}  // namespace

HeightField::HeightField(std::vector<HeightTile> newTiles) : tiles(std::move(newTiles)) {
    for (const HeightTile& tile : tiles) {
        const size_t corners = size_t(tile.squares + 1) * (tile.squares + 1);
        const bool weightsFit = tile.weights.empty() ? tile.layer < MostGroundLayers : tile.weights.size() == corners;
        if (tile.squares < 1 || !(tile.size > 0) || tile.heights.size() != corners || !weightsFit)
            throw InputError("The numbers of the height tile at ", tile.low.x, " ", tile.low.y, " do not fit");
        extent.Add(tileBounds.emplace_back(BoundsOf(tile)));
    }

    bucketsAcross = int(std::sqrt(tiles.size())) + 1;
    buckets.resize(size_t(bucketsAcross) * bucketsAcross);
    for (int i = 0; i < int(tiles.size()); ++i) {
        const glm::ivec2 first = BucketOf(Flat(tileBounds[i].min)), last = BucketOf(Flat(tileBounds[i].max));
        for (int z = first.y; z <= last.y; ++z)
            for (int x = first.x; x <= last.x; ++x) buckets[z * bucketsAcross + x].push_back(i);
    }
}

void HeightField::Encode(ByteWriter& writer) const {
    writer.Write(uint32_t(tiles.size()));
    for (const HeightTile& tile : tiles) {
        const Bytes heights = PackRounded(tile.heights, tile.HeightStep(), tile.squares + 1);
        writer.Write(tile.low, tile.size, tile.squares, heights, tile.holes, tile.layer, tile.weights);
    }
}

HeightField HeightField::Decode(ByteReader& reader) {
    std::vector<HeightTile> tiles;
    for (auto left = reader.Get<uint32_t>(); left > 0; --left) {
        HeightTile& tile = tiles.emplace_back();
        Bytes heights;
        reader.Read(tile.low, tile.size, tile.squares, heights, tile.holes, tile.layer, tile.weights);
        tile.heights = UnpackRounded(heights, tile.HeightStep(), tile.squares + 1);
    }
    return HeightField(std::move(tiles));
}

glm::ivec2 HeightField::BucketOf(Vec2 place) const {
    const Vec2 share = (place - Flat(extent.min)) / Flat(extent.Size());
    return glm::clamp(share * float(bucketsAcross), Vec2(0), Vec2(float(bucketsAcross - 1)));
}

std::optional<GroundWeights> HeightField::WeightsAt(Vec2 place) const {
    const glm::ivec2 bucket = BucketOf(place);
    for (int i : buckets[bucket.y * bucketsAcross + bucket.x])
        if (tileBounds[i].Contains({place.x, tileBounds[i].min.y, place.y})) return WeightsIn(tiles[i], place);
    return std::nullopt;
}

void HeightField::ForTriangles(const Bounds& box, const std::function<void(Triangle&)>& visit) const {
    if (!Overlap(box, extent)) return;
    const glm::ivec2 first = BucketOf(Flat(box.min)), last = BucketOf(Flat(box.max));
    for (int z = first.y; z <= last.y; ++z) {
        for (int x = first.x; x <= last.x; ++x) {
            for (int i : buckets[z * bucketsAcross + x]) {
                if (!Overlap(box, tileBounds[i])) continue;
                // A tile that lies in several buckets is visited from the first of them only.
                if (glm::max(first, BucketOf(Flat(tileBounds[i].min))) == glm::ivec2(x, z))
                    VisitSquares(tiles[i], box, visit);
            }
        }
    }
}

}  // namespace engine
