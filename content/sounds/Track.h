// One channel of sound and the tools that shape it. A ring has no ends, so a ring played as a loop has no seam.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <functional>
#include <numbers>
#include <vector>

namespace content::sounds {

constexpr double SampleRate = 44100;
constexpr double pi = std::numbers::pi;

using OverTime = std::function<double(double seconds)>;

/// Random numbers that are the same in every build.
class Dice {
public:
    explicit Dice(uint32_t seed);
    double Next();  // 0..1
    double Between(double low, double high) { return low + (high - low) * Next(); }
    int Below(int count) { return int(Next() * count); }
    double Bell();  // around 0 with a spread of about 0.5, never beyond 1.74

private:
    uint32_t state;
};

/// One resonance of a solid body.
struct Mode {
    double hertz;
    double decay;  // seconds to fall by 60 dB
    double gain;
};

class Track {
public:
    enum Kind { Line, Ring };

    explicit Track(double seconds = 0, Kind kind = Line) : kind(kind), samples(std::lround(seconds * SampleRate)) {}
    static Track Noise(double seconds, uint32_t seed, Kind kind = Line);

    double Seconds() const { return double(samples.size()) / SampleRate; }
    bool Empty() const { return samples.empty(); }

    // Sources; each adds to what is there. What passes the end of a ring goes on at its start.
    Track& Tone(const OverTime& hertz, const OverTime& gain, double startTurn = 0);  // bent by a hair to close a ring
    Track& Tone(double hertz, const OverTime& gain);
    Track& Tone(double hertz, double gain);
    Track& Write(double at, double length, const OverTime& wave);  // exact between samples
    Track& Add(const Track& other, double gain = 1, double at = 0);

    // Level
    Track& Gain(double gain);
    Track& Normalise();  // the highest peak becomes 1
    Track& Shape(const OverTime& gain);
    Track& Multiply(const Track& other);
    Track& Fade(double in, double out);
    Track& Saturate(double amount);  // small signals pass unchanged

    // Filters
    Track& LowPass(double hertz, double q = 0.707);
    Track& HighPass(double hertz, double q = 0.707);
    Track& BandPass(double hertz, double q);  // 0 dB in the middle
    Track& LowPass(const OverTime& hertz, double q);
    Track& BandPass(const OverTime& hertz, double q);
    Track& Peak(double hertz, double q, double decibels);
    Track& Shelf(double hertz, double decibels);  // everything above

    // Bodies and spaces
    Track& Resonate(const std::vector<Mode>& modes);                    // replaces the signal
    Track& Pipe(double seconds, double feedback, double dampingHertz);  // feedback < 0: an open end
    Track& Room(double seconds, double wet, double darknessHertz = 4000, uint32_t seed = 82);

    Kind kind;
    std::vector<float> samples;

private:
    template <class Step>
    Track& Process(double settlingSeconds, Step step);
};

/// What a recipe gives: one channel or two.
struct Take {
    Take(Track mono) : left(std::move(mono)) {}
    Take(Track left, Track right) : left(std::move(left)), right(std::move(right)) {}
    bool IsStereo() const { return !right.Empty(); }

    Track left, right;
};

inline double Decibels(double decibels) { return std::pow(10.0, decibels / 20); }

inline double Sine(double hertz, double seconds) { return std::sin(2 * pi * hertz * seconds); }

inline double NoteHertz(int midiNote) { return 440 * std::exp2((midiNote - 69) / 12.0); }

/// Rises during `attack`, then falls by 60 dB during `decay`.
inline double Hit(double t, double attack, double decay) {
    return t < attack ? std::max(0.0, t / attack) : std::exp(-6.9 * (t - attack) / decay);
}

/// 0 before `from`, 1 after `to`.
inline double Rise(double t, double from, double to) {
    if (t >= to) return 1;
    if (t <= from) return 0;
    const double x = (t - from) / (to - from);
    return x * x * (3 - 2 * x);
}

/// Opens at 0 and has closed again at `length`.
inline double Gate(double t, double opening, double length, double closing) {
    return Rise(t, 0, opening) * Rise(length - t, 0, closing);
}

/// Half a sine wave from 0 to `length`.
inline double Arch(double t, double length) { return std::max(0.0, std::sin(pi * std::clamp(t / length, 0.0, 1.0))); }

}  // namespace content::sounds
