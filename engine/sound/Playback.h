// One sound under way. It keeps its time whether or not it has a voice. Private to this folder.
#pragma once

#include "engine/sound/SoundDevice.h"

namespace engine {

class Playback {
public:
    static constexpr int NoVoice = -1;

    /// Gives up its voice.
    virtual ~Playback();

    /// So many of its own seconds have passed. False when it is over.
    virtual bool Advance(double seconds) = 0;
    /// The factor on its emitter's volume; 0 while there is nothing to hear.
    virtual float Scale() const = 0;
    /// Its sound from now on, for a voice.
    virtual VoiceSound Begin() = 0;
    /// Of a machine.
    virtual LoopWish Wish() const { return {}; }

    void LoseVoice();

    int voice = NoVoice;
    bool isNew = false;      // to its voice, or it has other loops
    VoiceSettings settings;  // of the last frame
};

}  // namespace engine
