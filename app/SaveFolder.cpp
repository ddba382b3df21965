#include "app/SaveFolder.h"

#include "engine/object/Folders.h"
#include "engine/object/Log.h"

namespace app {

SaveFolder::SaveFolder(const Options& options, bool forRobot) {
    if (const char* folder = std::getenv("RIGWAY_SAVES")) {
        path = folder;
    } else if (forRobot) {
        std::string pattern = std::filesystem::temp_directory_path() / "rigway-XXXXXX";
        if (!mkdtemp(pattern.data())) throw engine::InputError(pattern, " cannot be made.");
        path = pattern;
        isTemporary = true;
    } else if (!options.headless) {
        path = engine::UserFolder("XDG_DATA_HOME", ".local/share");
    }
}

SaveFolder::~SaveFolder() {
    std::error_code ignored;
    if (isTemporary) std::filesystem::remove_all(path, ignored);
}

}  // namespace app
