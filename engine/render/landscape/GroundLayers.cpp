#include "engine/render/landscape/GroundLayers.h"

namespace engine {

void MixGroundLayers(GroundPatch& patch, const LandscapeTile& tile, const HeightField& ground,
                     std::span<const GroundPatch::Cover> layers) {
    ASSERT(layers.size() <= MostGroundLayers);
    constexpr int Across = GroundPatch::CoverAcross;
    constexpr float JustInside = 0.9999f;  // the far edges belong to the next tiles
    for (int i = 0; i < Across * Across; ++i) {
        const Vec2 share = glm::min(Vec2(i % Across, i / Across) / float(Across - 1), JustInside);
        const std::optional<GroundWeights> weights = ground.WeightsAt(tile.low + share * tile.Size());
        if (!weights) continue;

        GroundPatch::Cover& cover = patch.cover[i];
        cover = {.clearance = cover.clearance, .flora = cover.flora};
        for (size_t layer = 0; layer < layers.size(); ++layer) {
            cover.colour += layers[layer].colour * (*weights)[layer];
            cover.tilled += layers[layer].tilled * (*weights)[layer];
            cover.grass += layers[layer].grass * (*weights)[layer];
        }
    }
}

}  // namespace engine
