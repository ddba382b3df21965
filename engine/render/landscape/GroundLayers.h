// Ground that looks as it feels: its cover is mixed from the weights that the wheels read.
#pragma once

#include "engine/physics/HeightField.h"
#include "engine/render/landscape/LandscapeData.h"

namespace engine {

/// Gives the tile's patch its colours, fields and grass from up to eight layers. Clearances stay as they are, and so
/// does the cover where the height field has no ground.
void MixGroundLayers(GroundPatch& patch, const LandscapeTile& tile, const HeightField& ground,
                     std::span<const GroundPatch::Cover> layers);

}  // namespace engine
