// What only those need to know of the context who measure.
#pragma once

#include "engine/render/gl/Gl.h"

namespace engine::gl {

bool HasContext();
/// For one that somebody has made and made current without a window.
void AdoptContextWithoutWindow();
/// Whether the framebuffer that is bound can be drawn into.
bool IsComplete();
/// Whether queries can ask for GL_TIME_ELAPSED_EXT.
bool TellsTime();

}  // namespace engine::gl
