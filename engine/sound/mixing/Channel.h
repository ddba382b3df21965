// One sound on the desk, at its own pace, level and side.
#pragma once

#include <glm/glm.hpp>

#include "engine/sound/mixing/Feed.h"

namespace engine {

using Frame = glm::vec2;  // left and right

/// Reads a feed at any pace, between its samples, too.
class Tape {
public:
    explicit Tape(std::unique_ptr<Feed> feed);

    Frame Next(double step);
    bool HasEnded() const { return sinceEnd >= near.size(); }

    std::unique_ptr<Feed> feed;

private:
    void Take();

    std::array<Frame, 4> near{};  // it stands between the second and the third
    double place = 0;
    std::array<float, 256> piece;
    size_t at = 0, count = 0;
    size_t sinceEnd = 0;
};

class Channel {
public:
    explicit Channel(int sampleRate) : sampleRate(sampleRate) {}

    bool IsFree() const { return !tape; }
    bool IsEnding() const { return isFading || isRingingOut; }

    /// What begins in its middle glides in.
    void Start(std::unique_ptr<Feed> feed, const VoiceSettings& settings, bool inTheMiddle);
    void Exchange(std::shared_ptr<const Loops> loops) { tape->feed->Exchange(std::move(loops)); }
    void Adjust(const VoiceSettings& settings);
    void FadeOut();
    void RingOut() { isRingingOut = true; }

    /// Adds to both: what is heard at once, and what echoes.
    void Mix(std::span<Frame> mix, std::span<Frame> echoing);

private:
    Frame WantedLevel() const;
    void GlideTo(Frame newLevel, double seconds);

    const int sampleRate;
    std::optional<Tape> tape;
    VoiceSettings settings;
    Frame level{0}, glide{0};
    int framesToGlide = 0;
    bool isFading = false, isRingingOut = false;
};

}  // namespace engine
