// How the game sounds to a player: what the microphone hears, in figures that a sound engineer would read.
#pragma once

#include "content/sounds/Track.h"
#include "stories/hearing/Microphone.h"

namespace stories {

struct Impression {
    double loudness = -70;  // LUFS
    double loudest = -70;   // the same, of its loudest 0.4 s
    double onPhone = -70;   // LUFS, without the bass that a phone's speaker can't play
    double peak = -70;      // dB, between the samples, too
    double offset = 0;      // how far its middle lies from 0
    double click = 0;       // its sharpest bend, against what all but one in a thousand keep below
    double gap = 0;         // seconds: its longest silence
};

Impression ImpressionOf(const content::sounds::Take& sound);

class Ear {
public:
    Ear();
    ~Ear();
    Ear(const Ear&) = delete;

    /// All since the last call.
    content::sounds::Take Heard();
    void Forget() { sound = Nothing(); }

private:
    static content::sounds::Take Nothing();
    void Hear(std::span<const float> samples);

    content::sounds::Take sound = Nothing();
};

}  // namespace stories
