// What pays off where the processor paints the window. Elsewhere, and for pictures without a window, it is left out.
#pragma once

#include "engine/render/gl/Gl.h"

namespace engine::gl {

bool HasSoftwareWindow();

/// The order in which such a window keeps its colours: a picture that has it is shown far quicker. It has one mip
/// level, can't be uploaded, and takes no multisampled picture.
inline constexpr auto Bgra = Texture::Format(int(Texture::Format::Shadow) + 1);

}  // namespace engine::gl
