// What frames take the graphics chip itself: no wait for the display or for the main thread is in it.
#pragma once

#include "engine/render/gl/Gl.h"

namespace engine {

class ChipClock {
public:
    /// Round all that draws a frame.
    void Begin();
    void End();
    /// Of a frame that has been finished since this was last asked. None on the few chips that don't tell.
    std::optional<float> TakeSeconds();

private:
    static constexpr int64_t FramesUnderWay = 4;

    gl::Name queries[FramesUnderWay] = {gl::Name(gl::Kind::Query), gl::Name(gl::Kind::Query), gl::Name(gl::Kind::Query),
                                        gl::Name(gl::Kind::Query)};
    int64_t begun = 0, read = 0;
    bool isRunning = false;
};

}  // namespace engine
