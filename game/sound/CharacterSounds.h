// What the driver is heard to do when a need becomes pressing.
#pragma once

#include "engine/sound/AudioSource.h"
#include "game/records/Record.h"

namespace game {

/// CharacterManager keeps one. It brings its own sources and answers the three warnings by itself.
class CharacterSounds final : public Component {
public:
    void Tired();
    void Hungry();
    void Toilet();

private:
    void Created() override;
    void Enabled() override;

    Ref<AudioSource> characterTiredAudioSource, characterHungryAudioSource, characterToiletAudioSource;
};

}  // namespace game
