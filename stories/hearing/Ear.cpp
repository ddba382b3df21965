#include "stories/hearing/Ear.h"

#include <numeric>

#include "content/sounds/Loudness.h"

namespace stories {

using namespace engine;
using content::sounds::Take;
using content::sounds::Track;

namespace {

double Offset(const Track& track) {
    return std::abs(std::accumulate(track.samples.begin(), track.samples.end(), 0.0)) / double(track.samples.size());
}

double SharpestBend(std::span<const float> samples) {
    std::vector<float> bends;
    for (size_t i = 2; i < samples.size(); ++i)
        bends.push_back(std::abs(samples[i] - 2 * samples[i - 1] + samples[i - 2]));
    if (bends.empty()) return 0;
    const auto usual = bends.begin() + std::ssize(bends) * 999 / 1000;
    std::ranges::nth_element(bends, usual);
    return *std::max_element(usual, bends.end()) / (*usual + 1e-6f);
}

double LongestSilence(std::span<const float> samples) {
    constexpr float Silent = 1e-5f;
    int longest = 0, length = 0;
    for (const float sample : samples) longest = std::max(longest, length = std::abs(sample) < Silent ? length + 1 : 0);
    return longest / content::sounds::SampleRate;
}

}  // namespace

Impression ImpressionOf(const Take& sound) {
    return {.loudness = Loudness(sound),
            .loudest = LoudestMoment(sound),
            .onPhone = Loudness(OnPhone(sound)),
            .peak = 20 * std::log10(TruePeak(sound) + 1e-12),
            .offset = std::max(Offset(sound.left), Offset(sound.right)),
            .click = std::max(SharpestBend(sound.left.samples), SharpestBend(sound.right.samples)),
            .gap = LongestSilence(sound.left.samples)};
}

Ear::Ear() { Service<Microphone>().heard.Add<&Ear::Hear>(this); }

Ear::~Ear() {
    if (Microphone* microphone = ExistingService<Microphone>()) microphone->heard.Remove<&Ear::Hear>(this);
}

Take Ear::Nothing() { return {Track(), Track()}; }

Take Ear::Heard() { return std::exchange(sound, Nothing()); }

void Ear::Hear(std::span<const float> samples) {
    for (size_t i = 0; i < samples.size(); ++i) (i % 2 ? sound.right : sound.left).samples.push_back(samples[i]);
}

}  // namespace stories
