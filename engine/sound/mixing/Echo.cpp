// Eight delays of lengths that never meet, each fed with what comes out of all.
#include "engine/sound/mixing/Echo.h"

namespace engine {
namespace {

constexpr double ScatterSeconds[] = {0.0047, 0.0083, 0.0127};
constexpr double WaySeconds[] = {0.0113, 0.0179, 0.0239, 0.0311, 0.0411, 0.0473, 0.0531, 0.0599};
constexpr float Scattering = 0.6f;
constexpr float Dullness = 0.07f;   // of each wall
constexpr float Loudness = 0.063f;  // beside the sound itself, at full strength
constexpr double GlideSeconds = 0.02;

}  // namespace

Echo::Echo(int sampleRate) : sampleRate(sampleRate) {
    const auto fit = [&](Delay& delay, double seconds) { delay.ring.resize(size_t(seconds * sampleRate)); };
    for (int i = 0; i < Scatterers; ++i) fit(scatterers[i], ScatterSeconds[i]);
    for (int i = 0; i < Walls; ++i) fit(walls[i].way, WaySeconds[i]);
}

// Within the seconds of its decay a sound falls by 60 dB.
void Echo::Set(const Reverb& reverb) {
    strength = reverb.strength;
    for (int i = 0; i < Walls; ++i)
        walls[i].kept = float(std::pow(0.001, WaySeconds[i] / std::max(0.1f, reverb.decaySeconds)));
}

// Without strength it rests, as it would go on costing time, and forgets what it has heard.
void Echo::Mix(std::span<const Frame> sound, std::span<Frame> mix) {
    if (strength <= 0 && level < 1e-4f) {
        if (std::exchange(level, 0.0f) > 0) {
            for (Delay& scatterer : scatterers) std::ranges::fill(scatterer.ring, 0.0f);
            for (Wall& wall : walls) std::ranges::fill(wall.way.ring, wall.dulled = 0);
        }
        return;
    }
    const auto glide = float(1 / (GlideSeconds * sampleRate));
    for (size_t i = 0; i < mix.size(); ++i) {
        level += (strength - level) * glide;
        mix[i] += Step(0.5f * (sound[i].x + sound[i].y)) * level * Loudness;
    }
}

// Lets all pitches through alike, but one after the other.
float Echo::Scatter(float sample) {
    for (Delay& scatterer : scatterers) {
        const float before = scatterer.Now();
        scatterer.Now() = sample + Scattering * before;
        sample = before - Scattering * scatterer.Now();
        scatterer.Turn();
    }
    return sample;
}

Frame Echo::Step(float sample) {
    const float scattered = Scatter(sample);
    std::array<float, Walls> back;
    float sum = 0;
    for (int i = 0; i < Walls; ++i) {
        Wall& wall = walls[i];
        wall.dulled = std::lerp(wall.way.Now() * wall.kept, wall.dulled, Dullness);
        sum += back[i] = wall.dulled;
    }
    Frame heard(0);
    for (int i = 0; i < Walls; ++i) {
        const float sign = i % 4 < 2 ? 1.0f : -1.0f;
        heard[i % 2] += sign * back[i];
        walls[i].way.Now() = sign * scattered + back[i] - sum * (2.0f / Walls);
        walls[i].way.Turn();
    }
    return heard;
}

}  // namespace engine
