// What the driver is heard to do when a need becomes pressing.
#pragma once

#include "engine/sound/AudioSource.h"
#include "records/Record.h"

namespace game {

/// CharacterManager keeps one. It brings its own sources and answers the warnings by itself.
class CharacterSounds final : public Component {
    void Created() override;
    void Enabled() override;

    std::vector<Ref<AudioSource>> voices;  // in the order of DriverNeed
};

}  // namespace game
