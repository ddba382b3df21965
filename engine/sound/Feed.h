// Sound that is computed while it plays.
#pragma once

#include <memory>
#include <span>

namespace engine {

/// Once a device has it, it is read on the device's own thread.
class Feed {
public:
    Feed(int sampleRate, int channels) : sampleRate(sampleRate), channels(channels) {}
    virtual ~Feed() = default;

    /// Fills in samples, the channels taking turns, and tells how many. Fewer than asked for means the end.
    virtual size_t Read(std::span<float> samples) = 0;

    const int sampleRate;
    const int channels;
};

std::unique_ptr<Feed> HighPassed(std::unique_ptr<Feed> feed, float hertz, float resonance);

}  // namespace engine
