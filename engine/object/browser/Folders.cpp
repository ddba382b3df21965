#include "engine/object/Folders.h"

namespace engine {

std::filesystem::path AssetFolder() { return "/assets"; }

/// One player has it all to himself, and all of it is kept.
std::filesystem::path UserFolder(const char*, const char*) { return "/saves"; }

}  // namespace engine
