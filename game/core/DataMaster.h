// Notes when the game was quit, and logs at the next start how long ago that was.
#pragma once

#include "engine/object/Object.h"

namespace game {

using namespace engine;

class DataMaster final : public Component {
    void Enabled() override;
    void Started() override;
    void NoteQuit();
};

}  // namespace game
