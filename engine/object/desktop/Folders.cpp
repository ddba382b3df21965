#include "engine/object/Folders.h"

namespace engine {

/// Beside the folder of the program.
std::filesystem::path AssetFolder() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "assets";
}

std::filesystem::path UserFolder(const char* variable, const char* belowHome) {
    if (const char* chosen = std::getenv(variable); chosen && *chosen) return std::filesystem::path(chosen) / "rigway";
    const char* home = std::getenv("HOME");
    return (home && *home ? std::filesystem::path(home) : std::filesystem::temp_directory_path()) / belowHome /
           "rigway";
}

}  // namespace engine
