// The band: each instrument gives the sound of one note.
#pragma once

#include "content/sounds/Track.h"

namespace content::sounds {

struct Note {
    int pitch;  // MIDI; drums ignore it
    double seconds;
    double velocity;  // 0..1

    auto operator<=>(const Note&) const = default;
};

using Instrument = Track (*)(const Note&);

Track ElectricPiano(const Note& note);
Track SteelGuitar(const Note& note);     // strings on a wooden body
Track ElectricGuitar(const Note& note);  // clean, picked near the bridge
Track FingeredBass(const Note& note);
Track SynthBass(const Note& note);
Track Strings(const Note& note);
Track SoftBell(const Note& note);

Track Kick(const Note& note);
Track Snare(const Note& note);
Track Brush(const Note& note);
Track RimClick(const Note& note);
Track HiHat(const Note& note);
Track Shaker(const Note& note);

}  // namespace content::sounds
