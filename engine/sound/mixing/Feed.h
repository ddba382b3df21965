// A sound on its way, computed while it plays.
#pragma once

#include <memory>
#include <span>

#include "engine/sound/mixing/Orders.h"
#include "engine/sound/mixing/Recording.h"

namespace engine {

class Feed {
public:
    Feed(int sampleRate, int channels) : sampleRate(sampleRate), channels(channels) {}
    virtual ~Feed() = default;

    /// Fills in samples, the channels taking turns, and tells how many. Fewer than asked for means the end.
    virtual size_t Read(std::span<float> samples) = 0;

    /// For a running machine
    virtual void Follow(const LoopWish& wish) {}
    virtual void Exchange(std::shared_ptr<const Loops> loops) {}

    const int sampleRate;
    const int channels;
};

std::unique_ptr<Feed> PlayClip(std::shared_ptr<const Recording> recording, double fromSeconds, bool loop);
std::unique_ptr<Feed> HighPassed(std::unique_ptr<Feed> feed, float hertz, float resonance);
/// One that surrounds the listener has two channels.
std::unique_ptr<Feed> RunMachine(std::shared_ptr<const Loops> loops, bool surrounds);

}  // namespace engine
