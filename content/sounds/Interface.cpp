// The whole interface is one instrument: a felt mallet on a small wooden bar. It has five notes in the key of the menu
// music, so no press can clash with the music or with another press. Only rewards are bright or long.
#include "content/sounds/Elements.h"
#include "content/sounds/Sounds.h"

namespace content::sounds {
namespace {

enum Pitch { D4 = 62, E4 = 64, Fs4 = 66, A4 = 69, B4 = 71, D5 = 74, E5 = 76, Fs5 = 78, A5 = 81, B5 = 83, D6 = 86 };

struct Stroke {
    double at;  // seconds
    std::vector<Pitch> chord;
    double rings;  // seconds
    double gain;
};

Track WoodenBar(Pitch pitch, double rings) {
    const double hertz = NoteHertz(pitch);
    Track bar(rings + 0.05);
    bar.Write(0, rings, [=](double t) { return Sine(hertz, t) * Hit(t, 0.0025, rings); });
    bar.Write(0, rings * 0.3, [=](double t) { return 0.154 * Sine(hertz * 3.93, t) * Hit(t, 0.0015, rings * 0.28); });
    return bar.Add(Struck(0.03, 1900, 0.006, 0.4, 1), 0.05).Fade(0, 0.01);
}

// Plays the strokes over a texture, with a little space that differs between the sides.
Take Phrase(double seconds, const std::vector<Stroke>& strokes, const Track& texture = Track(),
            double textureGain = 0) {
    Track dry(seconds);
    for (const Stroke& stroke : strokes) {
        for (Pitch pitch : stroke.chord) dry.Add(WoodenBar(pitch, stroke.rings), stroke.gain, stroke.at);
    }
    dry.Add(texture, textureGain);
    return Wide([&](uint32_t seed) { return Track(dry).Room(0.5, 0.35, 5000, seed).Fade(0, 0.04); });
}

Track Coins(int count, double spreadSeconds, uint32_t seed) {
    constexpr double Tones[] = {2349, 2637, 2960, 3520, 3951};  // the same five notes, high up
    Dice dice(seed);
    Track coins(spreadSeconds + 0.4);
    for (int left = count; left > 0; --left) {
        const double hertz = Tones[dice.Below(std::size(Tones))], highest = hertz * dice.Between(2.7, 3);
        Track coin = Track(0.35).Write(0, 0.0003, [](double t) { return Arch(t, 0.0003); });
        coin.Resonate({{hertz, 0.3, 0.8}, {hertz * 1.51, 0.22, 0.6}, {hertz * 2.28, 0.14, 0.35}, {highest, 0.08, 0.2}});
        const double gain = dice.Between(0.5, 1), at = spreadSeconds * std::pow(dice.Next(), 1.3);
        coins.Add(coin.Fade(0, 0.05), gain, at);
    }
    return coins;
}

Take Click() { return Phrase(0.11, {{0, {D5}, 0.075, 1}}).left; }

Take Buy() { return Phrase(0.9, {{0.05, {A4}, 0.2, 0.5}, {0.12, {D5}, 0.45, 0.7}}, Coins(6, 0.22, 21), 0.45); }

Take Reward() {
    return Phrase(1.5, {{0, {D5}, 0.4, 0.7}, {0.08, {Fs5}, 0.4, 0.75}, {0.16, {A5}, 0.5, 0.8}, {0.3, {D6}, 0.9, 0.9}},
                  Coins(7, 0.7, 61), 0.18);
}

Take Achievement() {
    return Phrase(2.1, {{0, {A4, D5}, 0.5, 0.7},
                        {0.16, {A4}, 0.4, 0.5},
                        {0.24, {B4, E5}, 0.5, 0.65},
                        {0.42, {A4, D5, Fs5}, 1.3, 0.75},
                        {0.6, {A5}, 1.1, 0.5},
                        {0.72, {D6}, 1.1, 0.4}});
}

// A run up the scale on a breath of air, then the chord stands.
Take Splash() {
    std::vector<Stroke> strokes = {{0.56, {D4, A4, D5, Fs5, D6}, 1.7, 0.6}};
    double step = 0;
    for (Pitch pitch : {D4, E4, Fs4, A4, B4, D5, E5, Fs5, A5}) {
        strokes.push_back({0.055 * step, {pitch}, 0.3, 0.45 + 0.05 * step});
        ++step;
    }
    constexpr double Run = 0.55;
    Track air = Track::Noise(1.6, 3).BandPass([](double t) { return 900 + 5200 * std::min(1.0, t / Run); }, 1.5);
    air.Shape([](double t) { return t < Run ? std::pow(t / Run, 2) : Hit(t - Run, 0, 0.7); });
    return Phrase(2.6, strokes, air, 0.13);
}

// A ratchet, then it fits.
Take Upgrade() {
    Track ratchet(0.5);
    for (int tooth = 0; tooth < 7; ++tooth) {
        ratchet.Add(Struck(0.04, 1500 + 60 * tooth, 0.01, 0.7, 70 + tooth), 0.5 + 0.07 * tooth, 0.045 * tooth);
    }
    return Phrase(1.1, {{0.36, {A4}, 0.3, 0.7}, {0.43, {D5}, 0.35, 0.8}, {0.5, {A5}, 0.5, 0.7}}, ratchet, 0.5);
}

Take Talent() {
    return Phrase(1.4, {{0, {D5}, 0.4, 0.6}, {0.1, {A5}, 0.5, 0.7}, {0.2, {E5}, 0.5, 0.5}, {0.3, {Fs5, B5}, 0.8, 0.7}});
}

// The long one: a phrase that comes home.
Take MissionCompleted() {
    return Phrase(3.4, {{0, {A4, D5}, 0.4, 0.7},
                        {0.18, {D5}, 0.25, 0.6},
                        {0.3, {E5}, 0.4, 0.8},
                        {0.48, {D5, Fs5}, 0.6, 0.75},
                        {0.84, {E5}, 0.4, 0.7},
                        {0.96, {D4, D5, Fs5, A5}, 1.9, 0.8},
                        {1.2, {D6}, 1.5, 0.35}});
}

// A peg passes the pointer.
Take WheelTick() { return Struck(0.06, 1250, 0.012, 0.5, 81).Add(WoodenBar(B4, 0.03), 0.4); }

// A hand sets the wheel going.
Take WheelSpin() {
    Track wheel = Track::Noise(1.1, 82).BandPass([](double t) { return 350 + 900 * Arch(t, 1.1); }, 1.1);
    wheel.Shape([](double t) { return Hit(t, 0.12, 0.9); });
    return wheel.Add(Struck(0.3, 150, 0.09, 0.3, 83), 0.9).Room(0.3, 0.3);
}

// A part for the truck: what is heard when it is put on, then a note of the family.
Take Fitting(const Track& work, double gain, double noteAt, Pitch pitch) {
    return Phrase(0.8, {{noteAt, {pitch}, 0.35, 0.6}}, work, gain);
}

Track ImpactWrench() {
    const Track blow = Struck(0.06, 640, 0.03, 0.8, 93);
    Track wrench(0.35);
    for (int i = 0; i < 9; ++i) wrench.Add(blow, 0.8, 0.027 * i);
    return wrench;
}

Track FoilRubbedOn() {
    Track foil = Track::Noise(0.4, 95).BandPass([](double t) { return 1500 + 3500 * t; }, 1.2);
    return foil.Shape([](double t) { return Arch(t, 0.4) * (0.7 + 0.3 * Sine(67, t)); });
}

Track Squeegee() {
    Track glass = Track::Noise(0.35, 96).BandPass([](double t) { return 2600 - 3000 * t; }, 5);
    return glass.Shape([](double t) { return Arch(t, 0.35); });
}

}  // namespace

std::vector<Sound> InterfaceSounds() {
    return {
        {"ui_splash", -21, Splash},
        {"ui_click", -30, Click},
        {"ui_buy", -25, Buy},
        {"ui_reward", -23, Reward},
        {"ui_achievement", -22, Achievement},
        {"ui_upgrade", -24, Upgrade},
        {"ui_talent", -23, Talent},
        {"ui_mission_completed", -21, MissionCompleted},
        {"ui_wheel_tick", -31, WheelTick},
        {"ui_wheel_spin", -25, WheelSpin},
        {"ui_paint", -26, [] { return Fitting(Hiss(0.45, 5200, 0.4, 91), 0.22, 0.25, Fs5); }},
        {"ui_accessory", -26, [] { return Fitting(Struck(0.15, 480, 0.04, 0.5, 92), 0.8, 0.09, E5); }},
        {"ui_rim", -26, [] { return Fitting(ImpactWrench(), 0.4, 0.28, A4); }},
        {"ui_bar", -26, [] { return Fitting(Struck(0.6, 190, 0.25, 0.5, 94), 1, 0.14, D5); }},
        {"ui_vinyl", -26, [] { return Fitting(FoilRubbedOn(), 0.35, 0.3, B4); }},
        {"ui_tint", -26, [] { return Fitting(Squeegee(), 0.4, 0.25, A5); }},
    };
}

}  // namespace content::sounds
