// The small repeating picture that gives ground its texture.
#pragma once

#include "engine/render/ImageData.h"

namespace engine {

/// Red is grain: the stones of asphalt, the blades of a lawn. The rest is a face of rock: green its shade, blue and
/// alpha how it is tilted along u and v.
ImageData GrainPicture();

}  // namespace engine
