// The music of the menu, the pause and the result.
#include "content/sounds/Song.h"
#include "content/sounds/Sounds.h"

namespace content::sounds {
namespace {

constexpr int Octave = 12;

// A depot in the early morning. Unhurried, open chords, a tune that asks and answers. Between its two rounds the yard
// is quiet for a while; the second is the guitar's.
Take Depot() {
    constexpr int Quiet = 32, Again = 48, End = 80;
    const std::string round =
        "Dmaj9 Dmaj9 Bm9 Bm9 Gmaj9 Gmaj9 Em9 A9sus Dmaj9 Dmaj9 Bm9 Bm9 Gmaj9 Gmaj9 Em9 A13 "
        "Gmaj9 A6 F#m7 Bm9 Em9 F#m7 Gmaj9 A9sus Gmaj9 A6 F#m7 Bm9 Em9 Gmaj9 A9sus A9sus ";
    Song song(92, End,
              round + "Gmaj9 Gmaj9 Bm9 Bm9 Em9 Em9 A9sus A9sus Gmaj9 F#m7 Em9 Dmaj9 Gmaj9 F#m7 Em9 A9sus " + round);
    song.Part(Strings, {-9, 0, 0.4}).Hold({0, End}, 0.55);
    song.Part(ElectricPiano, {-5, -0.15, 0.25}).Pattern("a.....c.......d.", {Quiet, Again}, 2.5, 0.4);
    for (int from : {0, Again})
        song.Pattern("a..b..c...d.....", {from, from + 16}, 2, 0.5)
            .Pattern("a..bd.c...db.c..", {from + 16, from + 32}, 1.5, 0.5);
    song.Part(FingeredBass, {-5}).Pattern("r...............", {Quiet, Again}, 3.5, 0.5);
    for (int from : {0, Again})
        song.Pattern("r.....r...f.....", {from, from + 16}, 1.2, 0.65)
            .Pattern("r.....r.o.f...r.", {from + 16, from + 32}, 0.8, 0.7);
    song.Part(SteelGuitar, {-9, 0.4, 0.25});
    song.Pattern("..a.c.b.d.c.b.a.", {8, Quiet}, 0.7, 0.4).Pattern("..a...b...d...c.", {Quiet + 8, End}, 0.9, 0.35);
    song.Part(SoftBell, {-8, 0.15, 0.5});
    song.Melody(8, 0.55, "F#5:1.5 E5:.5 D5:2 -:2 A4:1 B4:1 D5:3 C#5:1 B4:4 -:1 B4:1 D5:1 E5:1 F#5:3 E5:1 D5:2 E5:2");
    song.Melody(16, 0.55, "B5:2 A5:1 F#5:1 A5:2 E5:2 -:1 F#5:1 A5:1 C#6:1 B5:3 A5:1");
    song.Melody(20, 0.55, "G5:2 F#5:2 E5:1 F#5:1 A5:2 B5:3 A5:1");
    song.Melody(24, 0.5, "D6:2 B5:1 A5:1 C#6:2 A5:2 -:1 F#5:1 A5:1 C#6:1 D6:3 B5:1 A5:2 G5:2 F#5:3 E5:1 D5:4");
    song.Melody(Quiet, 0.4, "B5:4 A5:4 F#5:6 -:2 G5:4 F#5:4 E5:8 -:8 D5:4 E5:4 F#5:8 E5:8");
    song.Part(ElectricGuitar, {-9, -0.3, 0.45});
    song.Melody(Again + 4, 0.4, "D5:3 B4:1 A4:4 G4:2 B4:2 E5:4 F#5:3 D5:1 A4:4 B4:2 D5:2 F#5:3 E5:1");
    song.Melody(Again + 12, 0.4, "D5:2 B4:2 G4:4 E5:2 D5:2 C#5:4 B4:3 D5:1 F#5:4 E5:2 C#5:2 A4:4");
    song.Melody(Again + 20, 0.4, "G4:2 B4:2 A4:2 C#5:2 D5:4 E5:4 F#5:3 G5:1 E5:4 C#5:2 E5:2 D5:4 B4:4 A4:8");
    for (Bars beat : {Bars{8, Quiet}, {Again + 8, End}}) {
        song.Part(Kick, {-7}).Drum("8.....5...7.....", beat);
        song.Part(RimClick, {-17, 0.2, 0.3}).Drum("....6.......6..2", beat);
        song.Part(Shaker, {-20, -0.35, 0.1}).Drum("3.5.3.6.3.5.3.63", {beat.from - 4, beat.until});
    }
    return song.Finish();
}

// The same key later in the day: a picked guitar sets the pace and another sings over it. Half way it rolls out, and
// the piano takes the tune up.
Take OpenRoad() {
    constexpr int Rolling = 32, Again = 44, End = 76;
    const std::string round =
        "Dadd9 Dadd9 Gmaj9 Gmaj9 Bm7 Bm7 A9sus A6 Dadd9 Dadd9 Gmaj9 Gmaj9 Bm7 Em9 A9sus A6 "
        "Bm9 Gmaj9 Dadd9 A6 Bm9 Gmaj9 Em9 A9sus Dadd9 F#m7 Gmaj9 Gmaj9 Em9 Gmaj9 A9sus A6 ";
    Song song(100, End, round + "Gmaj9 Gmaj9 Dadd9 Dadd9 Em9 Em9 Bm7 Bm7 Gmaj9 F#m7 Em9 A9sus " + round);
    song.Part(SteelGuitar, {-4, -0.35, 0.2}).Pattern("o.b.d.a.c.b.d.c.", {0, Rolling}, 1, 0.5);
    song.Pattern("o...d...c...b...", {Rolling, Again}, 2, 0.4).Pattern("o.b.d.a.c.b.d.c.", {Again, End}, 1, 0.45);
    song.Part(Strings, {-11, 0, 0.4}).Hold({8, End}, 0.55);
    song.Part(FingeredBass, {-5}).Pattern("r...............", {Rolling, Again}, 3.5, 0.5);
    for (int from : {0, Again})
        song.Pattern("r.......r...f...", {from + 4, from + 16}, 1.4, 0.6)
            .Pattern("r...r.r.r...f.o.", {from + 16, from + 32}, 0.7, 0.65);
    song.Part(ElectricPiano, {-10, 0.3, 0.35}).Pattern("......d.......c.", {16, Rolling}, 1.5, 0.4, Octave);
    song.Melody(Rolling, 0.45, "B5:4 A5:2 F#5:2 A5:6 -:2 G5:4 F#5:2 E5:2 F#5:6 -:2 D5:4 E5:4 F#5:4 E5:4");
    song.Melody(Again + 8, 0.45, "F#5:2 A5:2 E5:3 D5:1 B4:4 D5:4 F#5:3 D5:1 G5:2 E5:2 D5:4 C#5:4");
    song.Melody(Again + 16, 0.45, "D5:2 F#5:2 B5:4 A5:3 F#5:1 E5:4 D5:2 F#5:2 B5:2 D6:2 B5:4 A5:4");
    song.Melody(Again + 24, 0.4, "A5:4 C#6:2 A5:2 B5:4 F#5:4 G5:3 F#5:1 D5:4 E5:8");
    song.Part(ElectricGuitar, {-8, 0.2, 0.45});
    song.Melody(8, 0.4, "A4:1 D5:1 E5:.5 F#5:2.5 E5:1 D5:2 B4:3 D5:1 A4:4");
    song.Melody(12, 0.4, "B4:1 D5:1 F#5:2 G5:1.5 F#5:.5 E5:2 D5:2 E5:4");
    song.Melody(16, 0.4, "F#5:1.5 A5:.5 B4:2 D5:1.5 F#5:.5 A5:2 F#5:1 E5:1 D5:2 E5:3 C#5:1");
    song.Melody(20, 0.4, "D5:1.5 F#5:.5 B5:2 A5:1.5 F#5:.5 D5:2 G5:1 F#5:1 E5:1 B4:1 E5:4");
    song.Melody(24, 0.4, "F#5:3 E5:1 C#5:2 A4:2 B4:1 D5:1 F#5:1 A5:4 -:1 G5:2 F#5:2 D5:2 B4:2 D5:2 E5:4");
    for (Bars beat : {Bars{8, Rolling}, {Again + 4, End}}) {
        song.Part(Kick, {-8}).Drum("7.......6.4.....", beat);
        song.Part(Brush, {-15, 0.1, 0.2}).Drum("..3.7.3...3.7.34", {beat.from - 4, beat.until});
        song.Part(HiHat, {-22, 0.35, 0.05}).Drum("4.3.5.3.4.3.5.3.", {beat.from + 8, beat.until});
    }
    return song.Finish();
}

// Two guitars and little else, for a break.
Take LayBy() {
    Song song(80, 24,
              "Gadd9 Gadd9 Em7 Em7 Cmaj9 Cmaj9 D9sus D Gadd9 Bm7 Em7 Em7 Cmaj9 Am9 D9sus D "
              "Cmaj9 D6 Bm7 Em9 Am9 Cmaj9 Gadd9 D9sus");
    song.Part(SteelGuitar, {-3, -0.3, 0.25}).Pattern("o..c..b.f..d..c.", {0, 24}, 1.6, 0.5);
    song.Part(SteelGuitar, {-8, 0.45, 0.3}).Pattern("....d...c...b.d.", {4, 24}, 1.2, 0.35, Octave);
    song.Part(Strings, {-12, 0, 0.4}).Hold({0, 24}, 0.5);
    song.Part(FingeredBass, {-6}).Pattern("r.......f...r...", {4, 24}, 1.5, 0.55);
    song.Part(ElectricPiano, {-8, 0.1, 0.4});
    song.Melody(8, 0.5, "D5:1.5 B4:.5 A4:2 -:2 F#4:1 A4:1 B4:3 A4:1 G4:4 -:1 E5:1 D5:1 B4:1 D5:3 C5:1 B4:2 A4:2");
    song.Melody(16, 0.5, "E5:2 G5:1 F#5:.5 E5:.5 D5:2 A4:2 -:1 B4:1 D5:1 F#5:1 E5:4");
    song.Melody(20, 0.5, "-:1 C5:1 E5:1 G5:1 F#5:1 E5:1 D5:2 B4:4");
    song.Part(Brush, {-17, 0.15, 0.2}).Drum("..3.5..3..3.5.3.", {8, 24});
    song.Part(Kick, {-13}).Drum("6.......4.......", {8, 24});
    return song.Finish();
}

// The load is delivered. The first bar is only a chord, which leaves room for the fanfare that comes before it.
Take Delivered() {
    Song song(100, 16, "Dadd9 Dadd9 Gmaj9 A6 Bm9 Gmaj9 Em9 A9sus Dmaj9 F#m7 Gmaj9 A6 Bm9 Gmaj9 A9sus A13", 0.05);
    song.Part(Strings, {-8, 0, 0.4}).Hold({0, 16}, 0.7);
    song.Part(ElectricPiano, {-4, -0.2, 0.25}).Pattern("a..c..d.b..c..d.", {1, 16}, 1.2, 0.55);
    song.Part(FingeredBass, {-4}).Pattern("r.....r.o...f.r.", {2, 16}, 0.8, 0.7);
    song.Part(SteelGuitar, {-10, 0.4, 0.25}).Pattern("..d...c...d...b.", {4, 16}, 0.6, 0.4, Octave);
    song.Part(SoftBell, {-7, 0.15, 0.5});
    song.Melody(4, 0.6, "D5:1 E5:1 F#5:2 A5:1.5 F#5:.5 D5:2 E5:1 F#5:1 B5:2 A5:4");
    song.Melody(8, 0.6, "F#5:1 A5:1 D6:2 C#6:1.5 A5:.5 F#5:2 B5:1 A5:1 F#5:1 D5:1 E5:4");
    song.Melody(12, 0.55, "D5:1 F#5:1 B5:2 A5:2 F#5:2 E5:2 D5:2 E5:3");
    song.Part(Kick, {-6}).Drum("8.....5.7.......", {2, 16});
    song.Part(RimClick, {-14, 0.2, 0.3}).Drum("....7.......7...", {2, 16});
    song.Part(Shaker, {-18, -0.35, 0.1}).Drum("4.5.3.6.4.5.3.63", {2, 16});
    return song.Finish();
}

}  // namespace

// The menu loops its tracks itself; all others are fired once and so go round for some minutes.
std::vector<Sound> Music() {
    constexpr double Minutes = 60;
    return {
        {"music_menu_1", -22, Depot},
        {"music_menu_2", -22, OpenRoad},
        {"music_pause", -21, LayBy, 10 * Minutes},
        {"music_result", -21, Delivered, 5 * Minutes},
    };
}

}  // namespace content::sounds
