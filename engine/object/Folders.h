// Where a system keeps the files of a program, and of its user.
#pragma once

#include <filesystem>

namespace engine {

/// Where the build has put the assets.
std::filesystem::path AssetFolder();

/// This game's folder in one of the user's own: ("XDG_CACHE_HOME", ".cache") gives ~/.cache/rigway.
std::filesystem::path UserFolder(const char* variable, const char* belowHome);

}  // namespace engine
