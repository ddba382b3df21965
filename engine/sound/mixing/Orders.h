// What the mixing desk is told. It may work on another thread, or in a program of its own, so all goes as bytes: an
// order, then what it is about. It gets each recording once, and a number by which it is called from then on.
#pragma once

#include <cstdint>

namespace engine {

/// Each is followed by the number of the sound or the voice that it is about, and by what stands beside it here.
enum class Order : uint8_t {
    KeepClip,    // a Recording
    KeepLayer,   // a Loop of a machine; they come one by one, for together they are megabytes
    KeepWhine,   // which Whine, and its Loop
    Forget,      // nothing
    PlayClip,    // its number, seconds from its start, whether it loops, Hz and resonance of a high pass, VoiceSettings
    RunMachine,  // its number, whether it surrounds the listener, VoiceSettings; a running one exchanges its loops
    Adjust,      // VoiceSettings
    Stop,        // nothing
    RingOut,     // nothing
    Echo,        // Reverb, after a number that says nothing
};

inline constexpr int VoiceCount = 32;

/// What a running machine is asked to sound like.
struct LoopWish {
    double value = 0;  // in the units of the centres; fades to silence far below the lowest
    bool onLoad = false;
    double roadSpeed = 0;
    bool reversing = false;
    bool shifting = false;

    bool operator==(const LoopWish&) const = default;
};

struct VoiceSettings {
    float gain = 0;
    float pitch = 1;
    float side = 0;  // -1 left .. 1 right
    bool reverberates = false;
    bool fadesSlowly = false;  // when it is stopped: in the time of a hand at the knob, not within milliseconds
    LoopWish wish;             // of a machine

    bool operator==(const VoiceSettings&) const = default;
};

struct Reverb {
    float strength = 0;  // 0..1
    float decaySeconds = 1.5f;

    bool operator==(const Reverb&) const = default;
};

}  // namespace engine
