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
    double gap = 0;         // seconds: its longest hole
    double hush = 0;        // seconds: its longest stretch too soft for a player to hear
};

Impression ImpressionOf(const content::sounds::Take& sound);

/// How well the beginning fits where it fits best, later on or in another sound: 1 is the same recording. Only that
/// counts by which an ear knows it again, from 1 to 4 kHz.
double Repetition(const content::sounds::Take& sound);
double Likeness(const content::sounds::Take& sound, const content::sounds::Take& other);

class Ear {
public:
    Ear();
    ~Ear();
    Ear(const Ear&) = delete;

    const content::sounds::Take& SoFar() const { return sound; }
    /// All since the last call.
    content::sounds::Take Heard();
    void Forget() { sound = Nothing(); }

private:
    static content::sounds::Take Nothing();
    void Hear(std::span<const float> samples);

    content::sounds::Take sound = Nothing();
};

}  // namespace stories
