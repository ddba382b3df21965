// Components of a few lines each, for scene files to use. New code calls KeepOverScenes and the log itself.
#pragma once

#include "engine/object/Object.h"

namespace game {

using namespace engine;

/// Keeps its object over scene loads, and only the first copy of it.
class DontDestroyer final : public Component {
public:
    static inline InstanceRef<DontDestroyer> Instance;

private:
    void Created() override;
};

/// Notes when the game was quit, and logs at the next start how long ago that was.
class DataMaster final : public Component {
    void Enabled() override;
    void Started() override;
    void NoteQuit();
};

}  // namespace game
