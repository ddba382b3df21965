#include "engine/sound/mixing/Channel.h"

#include <numbers>

namespace engine {
namespace {

constexpr double GlideSeconds = 0.01, FadeOutSeconds = 0.06, SlowFadeSeconds = 0.4;

// On earphones, too, both ears hear what stands beside a head.
constexpr float WidestTurn = 0.35f * std::numbers::pi_v<float>;

// Two speakers tell only left from right. In front both play a sound at its full level, and beside the listener one
// plays it louder by as much as the other falls silent.
Frame AtSide(float side) {
    const float turn = side * WidestTurn;
    const Frame turned(-std::sin(turn), std::sin(turn));
    return 0.84f * (1.0f + turned) + 0.16f * std::cos(turn);
}

}  // namespace

Tape::Tape(std::unique_ptr<Feed> given) : feed(std::move(given)) {
    for (int i = 0; i < 3; ++i) Take();
}

void Tape::Take() {
    std::shift_left(near.begin(), near.end(), 1);
    const auto channels = size_t(feed->channels);
    if (at == count && sinceEnd == 0) {
        count = feed->Read(std::span(piece).first(piece.size() / channels * channels));
        at = 0;
    }
    if (at == count) {
        near.back() = Frame(0);
        ++sinceEnd;
        return;
    }
    near.back() = {piece[at], piece[at + channels - 1]};
    at += channels;
}

Frame Tape::Next(double step) {
    const auto& [a, b, c, d] = near;
    const auto x = float(place);
    const Frame frame =
        b + 0.5f * x * (c - a + x * (2.0f * a - 5.0f * b + 4.0f * c - d + x * (3.0f * (b - c) + d - a)));
    for (place += step; place >= 1; --place) Take();
    return frame;
}

void Channel::Start(std::unique_ptr<Feed> feed, const VoiceSettings& newSettings, bool inTheMiddle) {
    feed->Follow(newSettings.wish);
    tape.emplace(std::move(feed));
    isFading = isRingingOut = false;
    settings = newSettings;
    level = inTheMiddle ? Frame(0) : WantedLevel();
    Adjust(settings);
}

Frame Channel::WantedLevel() const {
    return settings.gain * (tape->feed->channels == 1 ? AtSide(settings.side) : Frame(1));
}

void Channel::Adjust(const VoiceSettings& newSettings) {
    settings = newSettings;
    tape->feed->Follow(settings.wish);
    GlideTo(WantedLevel(), GlideSeconds);
}

void Channel::FadeOut() {
    isFading = true;
    GlideTo(Frame(0), settings.fadesSlowly ? SlowFadeSeconds : FadeOutSeconds);
}

void Channel::GlideTo(Frame newLevel, double seconds) {
    framesToGlide = int(seconds * sampleRate);
    glide = (newLevel - level) / float(framesToGlide);
}

void Channel::Mix(std::span<Frame> mix, std::span<Frame> echoing) {
    if (IsFree()) return;
    const double step = double(tape->feed->sampleRate) / sampleRate * settings.pitch;
    for (size_t i = 0; i < mix.size(); ++i) {
        if (framesToGlide > 0) {
            level += glide;
            --framesToGlide;
        }
        const Frame frame = tape->Next(step) * level;
        mix[i] += frame;
        if (settings.reverberates) echoing[i] += frame;
    }
    // Until the mixer lets go of it, a sound that is over stays.
    if ((isFading && framesToGlide == 0) || (isRingingOut && tape->HasEnded())) tape.reset();
}

}  // namespace engine
