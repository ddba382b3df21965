// The shaders of this folder, which the build embeds. A file holds both stages, told apart by VERTEX.
#pragma once

#include <string_view>

namespace engine {

/// Empty if there is no file of that name.
std::string_view ShaderFile(std::string_view name);

}  // namespace engine
