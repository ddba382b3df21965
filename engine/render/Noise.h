// Noise that repeats without a seam from 0 to 1 along each axis, for textures.
#pragma once

#include "engine/object/Maths.h"

namespace engine {

/// Smooth, 0..1, with `period` bumps along each axis.
float TiledNoise(Vec3 point, int period, int seed);
/// 1 in the middles of `period` cells along each axis, 0 between them.
float TiledCells(Vec3 point, int period, int seed);

}  // namespace engine
