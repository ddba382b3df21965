// Small things that many sounds are made of. Each comes with a peak of 1, so that gains in recipes mean something.
#pragma once

#include "content/sounds/Track.h"

namespace content::sounds {

/// A solid body that is struck. `hertz` is its lowest tone, `decay` the time that this one rings, `brightness` 0..1.
Track Struck(double seconds, double hertz, double decay, double brightness, uint32_t seed);

/// Air that leaves a valve: opens at once and dies with the pressure.
Track Hiss(double seconds, double hertz, double decay, uint32_t seed);

/// A small electric motor with its gears, from standstill to standstill.
Track Motor(double seconds, double hertz, double rubbing, uint32_t seed);

/// Thousands of little things that fall.
struct Grains {
    double perSecond;
    double hertz;
    double spread;  // factor by which a grain may be higher or lower
    double length;  // seconds
};
Track Scatter(double seconds, Track::Kind kind, const Grains& grains, uint32_t seed);

/// Slow, irregular movement between 0 and 1 that closes on itself after `period`; `detail` is its fastest wave.
OverTime Gusts(double period, int detail, uint32_t seed);

inline Track NoiseRing(double seconds, uint32_t seed) { return Track::Noise(seconds, seed, Track::Ring); }

/// Two takes of the same thing, left and right.
Take Wide(const std::function<Track(uint32_t seed)>& recipe);

/// Adds a sound to both channels with equal power; `side` runs from 0 (left) to 1 (right).
void Place(Take& take, const Track& sound, double gain, double side, double at);

}  // namespace content::sounds
