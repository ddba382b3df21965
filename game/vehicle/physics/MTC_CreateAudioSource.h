// Makes the sound sources of a vehicle, below its child "All Audio Sources".
#pragma once

#include "engine/sound/AudioSource.h"
#include "records/Record.h"

namespace game::MTC_CreateAudioSource {

/// The chase camera hangs up to 30 m behind the engine, and is to hear a truck as its driver does. So both distances
/// reach further by this, unless the sound is one of the cab's own, with the smallest beyond the greatest.
inline constexpr float Carry = 5;

struct Options {
    float minDistance = 0;  // both 0: heard everywhere alike
    float maxDistance = 0;
    float volume = 1;
    Handle<AudioClip> clip;
    bool loop = false;
    bool playNow = false;
    bool destroyAfterFinished = false;
};

/// None if it was to be destroyed after a clip that it doesn't have.
Ref<AudioSource> NewAudioSource(Object& owner, std::string name, Options options);
void NewHighPassFilter(const Ref<AudioSource>& source, float cutOff, float resonance);

}  // namespace game::MTC_CreateAudioSource
