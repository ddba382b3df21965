// The light that street lamps and floodlights throw on the ground of one tile, as a small picture from above. So a
// pixel of the ground reads what arrives, instead of asking each lamp, and all lamps light it however many there are.
#pragma once

#include "engine/render/DrawList.h"
#include "engine/render/landscape/LandscapeData.h"

namespace engine {

/// Two pictures in one: above the root of the light on level ground, below the direction that it comes from. It has no
/// bytes if no lamp reaches the tile, whose roads may lead beyond its sides: so it is as wide as the ground's own
/// bounds. Throws InputError if the data doesn't fit the models.
ImageData PaintLampMap(const LandscapeData& data, const LandscapeModels& models, const LandscapeTile& tile,
                       const GroundPatch& patch, const Bounds& ground);

LampMap MakeLampMap(ImageData picture, const Bounds& ground);

}  // namespace engine
