#include "engine/sound/Feed.h"

#include "engine/sound/Filter.h"

namespace engine {
namespace {

class HighPassFeed final : public Feed {
public:
    HighPassFeed(std::unique_ptr<Feed> feed, float hertz, float resonance)
        : Feed(feed->sampleRate, feed->channels),
          source(std::move(feed)),
          filters(channels, Filter(std::max(hertz, 10.0f) / double(sampleRate), std::max(resonance, 0.1f))) {}

    size_t Read(std::span<float> samples) override {
        const size_t count = source->Read(samples);
        for (size_t i = 0; i < count; ++i) samples[i] = float(filters[i % filters.size()].Step(samples[i]).high);
        return count;
    }

private:
    std::unique_ptr<Feed> source;
    std::vector<Filter> filters;
};

}  // namespace

std::unique_ptr<Feed> HighPassed(std::unique_ptr<Feed> feed, float hertz, float resonance) {
    return std::make_unique<HighPassFeed>(std::move(feed), hertz, resonance);
}

}  // namespace engine
