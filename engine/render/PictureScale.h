// How large the world is drawn: as large as the time for a frame allows.
#pragma once

#include <array>

#include "engine/object/Engine.h"

namespace engine {

/// It grows by small steps, also where frames take long, as long as the main thread hardly waits for those that paint:
/// then a smaller picture would win nothing. Otherwise it falls at once to the size that fits, and then rests for a
/// while, so that it never goes up and down.
class PictureScale final : public System {
public:
    static constexpr float Step = 1 / 32.0f;

    /// That of the quality level. A graphics chip may go down to 0.6 of it, a processor that paints a window up to
    /// three times as much: beyond 1 the picture is drawn larger than the screen, which smooths its edges.
    void StartFrom(float newLevel);
    /// For a scene that nobody has seen yet.
    void Restart();
    /// After each frame that showed the world: what it took those who paint, less the wait for its turn, and how much
    /// of that the main thread worked, which a smaller picture doesn't spare.
    void Note(float seconds, float worked);
    float Scale() const { return scale; }

    float longestFrame = 1 / 30.0f;  // seconds; if one takes longer, the picture gets smaller
    bool isOfProcessor = false;      // set by the renderer, for a window without a graphics card

private:
    struct Frame {
        float seconds, waited;
    };

    float Middle(float Frame::* part);

    float Least() const;
    float Most() const;

    float level = 1, scale = 1;
    std::array<Frame, 20> frames{};  // the middle one counts, so that a stutter changes nothing
    size_t noted = 0;
    float rest = 0;  // seconds until it may grow again
};

}  // namespace engine
