// How large the world is drawn where the processor paints it: as large as the time for a frame allows.
#pragma once

#include <array>

#include "engine/object/Engine.h"

namespace engine {

/// It grows by small steps, also where frames take long, as long as the main thread hardly waits for those that paint:
/// then a smaller picture would win nothing. Otherwise it falls at once to the size that fits, and then rests for a
/// while, so that it never goes up and down. The renderer uses it for a window without a graphics card, unless the
/// environment names a quality level.
class PictureScale final : public System {
public:
    static constexpr float Step = 1 / 32.0f;

    /// From that of the quality level up to three times as much. Beyond 1 the picture is drawn larger than the screen,
    /// which smooths its edges.
    void StartFrom(float newLeast);
    /// For a scene that nobody has seen yet.
    void Restart();
    /// After each frame that showed the world: what it took, less the wait for its turn, and how much of that the main
    /// thread worked.
    void Note(float seconds, float worked);
    float Scale() const { return scale; }

    float longestFrame = 1 / 30.0f;  // seconds; if one takes longer, the picture gets smaller
    bool isOn = false;

private:
    struct Frame {
        float seconds, waited;
    };

    float Middle(float Frame::* part);

    float least = 1, scale = 1;
    std::array<Frame, 20> frames{};  // the middle one counts, so that a stutter changes nothing
    size_t noted = 0;
    float rest = 0;  // seconds until it may grow again
};

}  // namespace engine
