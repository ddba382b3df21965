#include "content/sounds/Loudness.h"

#include <numeric>

#include "engine/sound/Filter.h"

namespace content::sounds {
namespace {

constexpr size_t Slice = size_t(0.1 * SampleRate);
constexpr size_t SlicesInBlock = 4;
constexpr double HighestPeak = 0.89;  // leaves room for what resampling and packing add

double Lufs(double power) { return -0.691 + 10 * std::log10(power + 1e-12); }

// K-weighting: a shelf for the effect of the head, and no deepest bass.
void Weigh(Track& track) {
    constexpr double Q = 0.707;
    const double top = Decibels(4), middle = Decibels(2) / Q;
    engine::Filter head(1682 / SampleRate, Q);
    for (float& sample : track.samples) {
        const engine::Filter::Parts parts = head.Step(sample + 1e-15);
        sample = float(parts.low + middle * parts.band + top * parts.high);
    }
    track.HighPass(38, 0.5);
}

// The weighted power of blocks of 0.4 s, one starting every 0.1 s.
std::vector<double> BlockPowers(const Take& take) {
    const size_t length = take.left.samples.size();
    std::vector<double> slices(std::max(SlicesInBlock, (length + Slice - 1) / Slice));
    const double speakers = take.IsStereo() ? 1 : 2;
    for (Track channel : {take.left, take.right}) {
        Weigh(channel);
        for (size_t i = 0; i < channel.samples.size(); ++i) {
            slices[i / Slice] += speakers * channel.samples[i] * channel.samples[i];
        }
    }
    std::vector<double> blocks;
    for (auto first = slices.begin(); first + SlicesInBlock <= slices.end(); ++first) {
        blocks.push_back(std::accumulate(first, first + SlicesInBlock, 0.0) / (Slice * SlicesInBlock));
    }
    return blocks;
}

double MeanAbove(const std::vector<double>& powers, double gateLufs) {
    double sum = 0;
    int count = 0;
    for (double power : powers) {
        if (Lufs(power) <= gateLufs) continue;
        sum += power;
        ++count;
    }
    return count > 0 ? sum / count : 0;
}

void RemoveOffset(Track& track) {
    if (track.kind == Track::Line) {
        track.HighPass(18).Fade(0, 0.005);
        return;
    }
    const double mean = std::accumulate(track.samples.begin(), track.samples.end(), 0.0) / double(track.samples.size());
    for (float& sample : track.samples) sample -= float(mean);
}

}  // namespace

double LoudestMoment(const Take& take) { return Lufs(std::ranges::max(BlockPowers(take))); }

double Loudness(const Take& take) {
    if (take.left.kind == Track::Line && take.left.Seconds() < 3) return LoudestMoment(take);
    const std::vector<double> blocks = BlockPowers(take);
    return Lufs(MeanAbove(blocks, Lufs(MeanAbove(blocks, -70)) - 10));
}

Take OnPhone(Take take) {
    constexpr double PlaysFrom = 400;  // Hz
    take.left.HighPass(PlaysFrom);
    take.right.HighPass(PlaysFrom);
    return take;
}

double PeakLevel(const Take& take) {
    float peak = 0;
    for (const Track* channel : {&take.left, &take.right}) {
        for (float sample : channel->samples) peak = std::max(peak, std::abs(sample));
    }
    return peak;
}

double TruePeak(const Take& take) {
    constexpr int Reach = 8, Between = 4;  // samples to each side; places from one sample to the next
    double peak = PeakLevel(take);
    for (int place = 1; place < Between; ++place) {
        std::array<double, 2 * Reach> weights;
        for (int i = 0; i < 2 * Reach; ++i) {
            const double x = i - Reach + 1 - double(place) / Between;
            weights[i] = std::sin(pi * x) / (pi * x) * std::pow(std::cos(pi * x / (2 * Reach)), 2);
        }
        for (const Track* channel : {&take.left, &take.right}) {
            for (auto first = channel->samples.begin(); channel->samples.end() - first >= 2 * Reach; ++first)
                peak = std::max(peak, std::abs(std::inner_product(weights.begin(), weights.end(), first, 0.0)));
        }
    }
    return peak;
}

void SetLoudness(Take& take, double lufs) {
    RemoveOffset(take.left);
    if (take.IsStereo()) RemoveOffset(take.right);
    const double gain = std::min(Decibels(lufs - Loudness(take)), HighestPeak / PeakLevel(take));
    take.left.Gain(gain);
    take.right.Gain(gain);
}

}  // namespace content::sounds
