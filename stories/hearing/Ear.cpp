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

double LongestHush(const Take& sound) {
    constexpr double Inaudible = -60, Look = 0.1;  // dB, seconds
    const auto step = size_t(Look * content::sounds::SampleRate);
    double longest = 0, length = 0;
    for (size_t at = 0; at + step <= sound.left.samples.size(); at += step) {
        double energy = 0;
        for (const Track* side : {&sound.left, &sound.right})
            for (const float sample : std::span(side->samples).subspan(at, step)) energy += sample * sample;
        const bool isHeard = 10 * std::log10(energy / double(2 * step) + 1e-12) > Inaudible;
        longest = std::max(longest, length = isHeard ? 0 : length + Look);
    }
    return longest;
}

constexpr int Thinning = 5;

constexpr size_t Grains(double seconds) { return size_t(seconds * content::sounds::SampleRate / Thinning); }

std::vector<float> Grain(const Take& sound) {
    Track band = sound.left;
    band.HighPass(1000).HighPass(1000).LowPass(4000).LowPass(4000);
    std::vector<float> kept;
    for (size_t i = 0; i < band.samples.size(); i += Thinning) kept.push_back(band.samples[i]);
    return kept;
}

double BestFit(std::span<const float> pattern, std::span<const float> sound) {
    const auto product = [](std::span<const float> a, std::span<const float> b) {
        return std::inner_product(a.begin(), a.end(), b.begin(), 0.0f);
    };
    const double energy = product(pattern, pattern);
    double best = 0, heard = 0;
    for (size_t end = 0; end < sound.size(); ++end) {
        heard += sound[end] * sound[end];
        if (end + 1 < pattern.size()) continue;
        const std::span<const float> stretch = sound.subspan(end + 1 - pattern.size(), pattern.size());
        best = std::max(best, product(pattern, stretch) / std::sqrt(energy * heard + 1e-12));
        heard -= stretch.front() * stretch.front();
    }
    return best;
}

}  // namespace

double Repetition(const Take& sound) {
    const std::vector<float> grain = Grain(sound);
    const size_t pattern = Grains(2);
    return BestFit(std::span(grain).first(pattern), std::span(grain).subspan(pattern));
}

double Likeness(const Take& sound, const Take& other) {
    const std::vector<float> grain = Grain(sound);
    return BestFit(std::span(grain).first(Grains(0.5)), Grain(other));
}

Impression ImpressionOf(const Take& sound) {
    return {.loudness = Loudness(sound),
            .loudest = LoudestMoment(sound),
            .onPhone = Loudness(OnPhone(sound)),
            .peak = 20 * std::log10(TruePeak(sound) + 1e-12),
            .offset = std::max(Offset(sound.left), Offset(sound.right)),
            .click = std::max(SharpestBend(sound.left.samples), SharpestBend(sound.right.samples)),
            .gap = LongestSilence(sound.left.samples),
            .hush = LongestHush(sound)};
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
