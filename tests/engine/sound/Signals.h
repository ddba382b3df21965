// Makes and measures plain tones.
#pragma once

#include <numbers>

#include "engine/sound/DeskDevice.h"

namespace engine {

constexpr int TestRate = OfflineDevice::SampleRate;

inline std::vector<float> Tone(double hertz, double seconds, int channels = 1) {
    std::vector<float> samples(size_t(std::lround(seconds * TestRate) * channels));
    for (size_t i = 0; i < samples.size(); ++i)
        samples[i] = 0.5f * float(std::sin(2 * std::numbers::pi * hertz * double(i / channels) / TestRate));
    return samples;
}

inline float Peak(std::span<const float> samples) {
    float peak = 0;
    for (float sample : samples) peak = std::max(peak, std::abs(sample));
    return peak;
}

/// The largest step from one sample to the next: a click shows as one that the tone itself never makes.
inline float LargestStep(std::span<const float> samples) {
    float step = 0;
    for (size_t i = 1; i < samples.size(); ++i) step = std::max(step, std::abs(samples[i] - samples[i - 1]));
    return step;
}

inline float StepOfTone(double hertz, double peak) { return float(2 * std::numbers::pi * hertz / TestRate * peak); }

inline double Hertz(std::span<const float> samples) {
    std::vector<size_t> rises;
    for (size_t i = 1; i < samples.size(); ++i)
        if (samples[i - 1] < 0 && samples[i] >= 0) rises.push_back(i);
    return rises.size() < 2 ? 0 : double(rises.size() - 1) * TestRate / double(rises.back() - rises.front());
}

}  // namespace engine
