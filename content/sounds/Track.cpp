#include "content/sounds/Track.h"

#include <array>

#include "engine/sound/Filter.h"

namespace content::sounds {
namespace {

using engine::Filter;

// Curves are asked for their value once in so many samples; nothing that they describe moves faster.
constexpr size_t ControlStep = 16;
constexpr double FilterSettling = 1;  // seconds

double TimeOf(size_t sample) { return double(sample) / SampleRate; }

// How much of the difference a one-pole low-pass takes in each sample.
double Damping(double hertz) { return 1 - std::exp(-2 * pi * hertz / SampleRate); }

// A delay that loses its top.
class Echo {
public:
    Echo() = default;
    Echo(double seconds, double dampingHertz)
        : line(std::max(1l, std::lround(seconds * SampleRate))), damping(Damping(dampingHertz)) {}

    double Hear() { return dulled += damping * (line[position] - dulled); }
    void Send(double value) {
        line[position] = value;
        if (++position == line.size()) position = 0;
    }

private:
    std::vector<double> line;
    size_t position = 0;
    double damping = 0, dulled = 0;
};

}  // namespace

Dice::Dice(uint32_t seed) : state(seed * 2654435761u + 12345u) {
    Next();
    Next();
}

double Dice::Next() {
    state ^= state << 13;
    state ^= state >> 17;
    state ^= state << 5;
    return state / 4294967296.0;
}

double Dice::Bell() {
    double sum = 0;
    for (int i = 0; i < 4; ++i) sum += Next();
    return (sum - 2) * 0.87;
}

// The end of a ring goes through the step first, so that the step has no start.
template <class Step>
Track& Track::Process(double settlingSeconds, Step step) {
    constexpr double Floor = 1e-15;  // keeps dying resonances away from denormal numbers, which are slow
    if (kind == Ring) {
        const size_t settling = std::min(samples.size(), size_t(settlingSeconds * SampleRate));
        for (size_t i = samples.size() - settling; i < samples.size(); ++i) step(samples[i] + Floor, i);
    }
    for (size_t i = 0; i < samples.size(); ++i) {
        const double out = step(samples[i] + Floor, i);
        samples[i] = std::abs(out) > Floor ? float(out) : 0;
    }
    return *this;
}

Track Track::Noise(double seconds, uint32_t seed, Kind kind) {
    Track noise(seconds, kind);
    Dice dice(seed);
    for (float& sample : noise.samples) sample = float(dice.Between(-1, 1));
    return noise;
}

Track& Track::Tone(const OverTime& hertz, const OverTime& gain, double startTurn) {
    const auto countFrom = [&](size_t first) { return std::min(ControlStep, samples.size() - first); };
    double bend = 1;
    if (kind == Ring) {
        double turns = 0;
        for (size_t i = 0; i < samples.size(); i += ControlStep) turns += hertz(TimeOf(i)) * TimeOf(countFrom(i));
        bend = std::max(1.0, std::round(turns)) / turns;
    }
    // The tone is a pointer that is turned a little for each sample, which is far cheaper than a sine.
    double x = std::cos(2 * pi * startTurn), y = std::sin(2 * pi * startTurn), level = gain(0);
    for (size_t first = 0; first < samples.size(); first += ControlStep) {
        const size_t count = countFrom(first);
        const double angle = 2 * pi * bend * hertz(TimeOf(first)) / SampleRate;
        const double cosine = std::cos(angle), sine = std::sin(angle);
        const double slope = (gain(TimeOf(first + count)) - level) / double(count);
        for (size_t i = first; i < first + count; ++i, level += slope) {
            samples[i] += float(level * y);
            const double turnedX = x * cosine - y * sine;
            y = x * sine + y * cosine;
            x = turnedX;
        }
    }
    return *this;
}

Track& Track::Tone(double hertz, const OverTime& gain) {
    return Tone([=](double) { return hertz; }, gain);
}

Track& Track::Tone(double hertz, double gain) {
    return Tone(hertz, [=](double) { return gain; });
}

Track& Track::Write(double at, double length, const OverTime& wave) {
    const long size = long(samples.size());
    const long last = long((at + length) * SampleRate);
    for (long i = long(std::ceil(at * SampleRate)); i <= last; ++i) {
        const bool inside = i >= 0 && i < size;
        if (!inside && kind == Line) continue;
        samples[inside ? i : (i % size + size) % size] += float(wave(double(i) / SampleRate - at));
    }
    return *this;
}

Track& Track::Add(const Track& other, double gain, double at) {
    const long size = long(samples.size()), length = long(other.samples.size());
    long to = std::lround(at * SampleRate);
    long from = kind == Line ? std::max(0l, -to) : 0;
    to = kind == Line ? to + from : (to % size + size) % size;
    while (from < length && to < size) {
        const long count = std::min(length - from, size - to);
        for (long i = 0; i < count; ++i) samples[to + i] += float(gain) * other.samples[from + i];
        from += count;
        to = kind == Ring ? 0 : size;
    }
    return *this;
}

Track& Track::Gain(double gain) {
    for (float& sample : samples) sample *= float(gain);
    return *this;
}

Track& Track::Normalise() {
    float peak = 1e-9f;
    for (float sample : samples) peak = std::max(peak, std::abs(sample));
    return Gain(1 / peak);
}

Track& Track::Shape(const OverTime& gain) {
    for (size_t i = 0; i < samples.size(); ++i) samples[i] *= float(gain(TimeOf(i)));
    return *this;
}

Track& Track::Multiply(const Track& other) {
    for (size_t i = 0; i < samples.size(); ++i) samples[i] *= other.samples[i];
    return *this;
}

Track& Track::Fade(double in, double out) {
    return Shape([=, length = Seconds()](double t) { return Gate(t, in, length, out); });
}

Track& Track::Saturate(double amount) {
    for (float& sample : samples) sample = std::tanh(sample * float(amount)) / float(amount);
    return *this;
}

Track& Track::LowPass(double hertz, double q) {
    Filter filter(hertz / SampleRate, q);
    return Process(FilterSettling, [&](double in, size_t) { return filter.Step(in).low; });
}

Track& Track::HighPass(double hertz, double q) {
    Filter filter(hertz / SampleRate, q);
    return Process(FilterSettling, [&](double in, size_t) { return filter.Step(in).high; });
}

Track& Track::BandPass(double hertz, double q) {
    Filter filter(hertz / SampleRate, q);
    return Process(FilterSettling, [&](double in, size_t) { return filter.Step(in).band / q; });
}

Track& Track::LowPass(const OverTime& hertz, double q) {
    Filter filter(hertz(0) / SampleRate, q);
    return Process(FilterSettling, [&](double in, size_t i) {
        if (i % ControlStep == 0) filter.Tune(hertz(TimeOf(i)) / SampleRate, q);
        return filter.Step(in).low;
    });
}

Track& Track::BandPass(const OverTime& hertz, double q) {
    Filter filter(hertz(0) / SampleRate, q);
    return Process(FilterSettling, [&](double in, size_t i) {
        if (i % ControlStep == 0) filter.Tune(hertz(TimeOf(i)) / SampleRate, q);
        return filter.Step(in).band / q;
    });
}

Track& Track::Peak(double hertz, double q, double decibels) {
    Filter filter(hertz / SampleRate, q);
    const double more = (Decibels(decibels) - 1) / q;
    return Process(FilterSettling, [&](double in, size_t) { return in + more * filter.Step(in).band; });
}

Track& Track::Shelf(double hertz, double decibels) {
    Filter filter(hertz / SampleRate, 0.5);
    const double more = Decibels(decibels) - 1;
    return Process(FilterSettling, [&](double in, size_t) {
        const Filter::Parts parts = filter.Step(in);
        return in + more * (parts.high + parts.band);
    });
}

Track& Track::Resonate(const std::vector<Mode>& modes) {
    struct Resonator {
        double turn, loss, gain, last = 0, beforeLast = 0;
    };
    std::vector<Resonator> resonators;
    double longest = 0;
    for (const Mode& mode : modes) {
        if (mode.hertz >= SampleRate * 0.45) continue;
        const double angle = 2 * pi * mode.hertz / SampleRate, radius = std::exp(-6.9 / (mode.decay * SampleRate));
        resonators.push_back({2 * radius * std::cos(angle), radius * radius, mode.gain * std::sin(angle)});
        longest = std::max(longest, mode.decay);
    }
    return Process(2 * longest, [&](double in, size_t) {
        double out = 0;
        for (Resonator& each : resonators) {
            const double now = each.gain * in + each.turn * each.last - each.loss * each.beforeLast;
            each.beforeLast = each.last;
            each.last = now;
            out += now;
        }
        return out;
    });
}

Track& Track::Pipe(double seconds, double feedback, double dampingHertz) {
    Echo farEnd(seconds, dampingHertz);
    return Process(FilterSettling, [&](double in, size_t) {
        const double out = in + feedback * farEnd.Hear();
        farEnd.Send(out);
        return out;
    });
}

// Twelve delays that feed each other: short ones for a cab, long ones for a valley. The bass stays dry.
Track& Track::Room(double seconds, double wet, double darknessHertz, uint32_t seed) {
    constexpr int Count = 12;
    std::array<Echo, Count> walls;
    std::array<double, Count> kept{}, heard{};
    Dice dice(seed);
    const double longest = std::min(0.08, 0.012 + seconds * 0.03);
    for (int i = 0; i < Count; ++i) {
        const double delay = longest * (0.45 + 0.55 * (i + dice.Between(0.1, 0.9)) / Count);
        walls[i] = Echo(delay, darknessHertz);
        kept[i] = std::exp(-6.9 * delay / seconds);
    }
    Filter bassCut(250 / SampleRate, 0.707);
    return Process(2 * seconds, [&](double in, size_t) {
        double sum = 0, out = 0;
        for (int i = 0; i < Count; ++i) {
            heard[i] = walls[i].Hear();
            sum += heard[i] * kept[i];
            out += i % 2 ? -heard[i] : heard[i];
        }
        const double shared = bassCut.Step(in).high - sum * 2 / Count;  // a reflection that keeps the energy
        for (int i = 0; i < Count; ++i) walls[i].Send(shared + heard[i] * kept[i]);
        return in + out * wet * 0.5;
    });
}

}  // namespace content::sounds
