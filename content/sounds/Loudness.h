// How loud a sound is to the ear, and how it is brought to a level.
#pragma once

#include "content/sounds/Track.h"

namespace content::sounds {

/// LUFS, K-weighted and gated (ITU-R BS.1770). A short sound with ends counts by its loudest 0.4 s.
double Loudness(const Take& take);

/// The same, of its loudest 0.4 s.
double LoudestMoment(const Take& take);

/// What the small speaker of a phone plays of it: hardly any bass.
Take OnPhone(Take take);

double PeakLevel(const Take& take);  // 0..1
/// Of the wave that the samples stand for, which may rise above them.
double TruePeak(const Take& take);

/// Takes out any offset and scales to the loudness, or as near to it as is possible without clipping.
void SetLoudness(Take& take, double lufs);

}  // namespace content::sounds
