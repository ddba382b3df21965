// Where the player's files lie while a scene is played.
#pragma once

#include "app/Options.h"

namespace app {

/// The robot never plays on the user's own files: it gets a folder that goes with it, unless RIGWAY_SAVES names one.
class SaveFolder {
public:
    SaveFolder(const Options& options, bool forRobot);
    ~SaveFolder();
    SaveFolder(const SaveFolder&) = delete;

    std::filesystem::path path;  // empty: nothing is kept

private:
    bool isTemporary = false;
};

}  // namespace app
