// What can be played: clips, and the loops of a running machine. None of it ever changes, so any thread may read it.
#pragma once

#include "engine/assets/Bytes.h"

namespace engine {

inline constexpr float ShortToFloat = 1.0f / 32767;

struct Recording {
    bool IsStreamed() const { return !compressed.empty(); }

    int sampleRate = 44100;
    int channels = 1;    // only one channel can be placed in space
    int64_t frames = 0;  // of one round
    int rounds = 1;      // a ring may be played several times over, as one long clip that fades out
    int64_t lead = 0;    // frames of the compressed sound that come before the first real one
    std::vector<int16_t> samples;
    Bytes compressed;
};

/// One channel without a seam. The loops of a set begin at the same point of the machine's cycle and hold whole cycles.
struct Loop {
    double centre = 0;  // the value at which it plays at its own pitch
    bool onLoad = false;
    int sampleRate = 44100;
    std::vector<int16_t> samples;
};

/// What turns beside the machine's own cycle. The centres of the first two are road speeds, that of the turbo is 1: its
/// highest speed.
enum Whine { ReverseGear, FinalDrive, Turbo, WhineCount };

/// One loop for each, which gets higher and louder the faster that part turns. Any may be empty.
using Whines = std::array<Loop, WhineCount>;

struct Loops {
    double LowestCentre() const { return std::ranges::min_element(layers, {}, &Loop::centre)->centre; }
    double HighestCentre() const { return std::ranges::max_element(layers, {}, &Loop::centre)->centre; }

    std::vector<Loop> layers;  // off-load before on-load, then by centre
    Whines whines;
};

}  // namespace engine
