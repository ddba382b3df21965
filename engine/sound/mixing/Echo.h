// The echo under a roof: what comes back from all its walls at once, ever duller.
#pragma once

#include "engine/sound/mixing/Channel.h"

namespace engine {

class Echo {
public:
    explicit Echo(int sampleRate);

    void Set(const Reverb& reverb);
    /// Adds to the mix what comes back of the sound.
    void Mix(std::span<const Frame> sound, std::span<Frame> mix);

private:
    /// Gives back what it was given some time ago.
    struct Delay {
        float& Now() { return ring[at]; }
        void Turn() { at = at + 1 < ring.size() ? at + 1 : 0; }

        std::vector<float> ring;
        size_t at = 0;
    };
    struct Wall {
        Delay way;
        float kept = 0;  // share of a sound that comes back
        float dulled = 0;
    };
    static constexpr int Scatterers = 3, Walls = 8;

    float Scatter(float sample);
    Frame Step(float sample);

    const int sampleRate;
    std::array<Delay, Scatterers> scatterers;
    std::array<Wall, Walls> walls;
    float strength = 0, level = 0;
};

}  // namespace engine
