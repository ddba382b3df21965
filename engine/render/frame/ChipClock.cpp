#include "engine/render/frame/ChipClock.h"

#include <GLES3/gl3.h>
// In this order.
#include <GLES2/gl2ext.h>

#include "engine/render/gl/Context.h"

namespace engine {

void ChipClock::Begin() {
    isRunning = gl::TellsTime() && begun - read < FramesUnderWay;
    if (isRunning) glBeginQuery(GL_TIME_ELAPSED_EXT, queries[begun++ % FramesUnderWay].Get());
}

void ChipClock::End() {
    if (std::exchange(isRunning, false)) glEndQuery(GL_TIME_ELAPSED_EXT);
}

std::optional<float> ChipClock::TakeSeconds() {
    if (read == begun) return std::nullopt;
    const unsigned query = queries[read % FramesUnderWay].Get();
    GLuint isReady = 0, nanoseconds = 0;
    GLint isSpoilt = 0;  // the chip has changed its pace meanwhile, or slept
    glGetQueryObjectuiv(query, GL_QUERY_RESULT_AVAILABLE, &isReady);
    if (!isReady) return std::nullopt;
    glGetQueryObjectuiv(query, GL_QUERY_RESULT, &nanoseconds);
    glGetIntegerv(GL_GPU_DISJOINT_EXT, &isSpoilt);
    ++read;
    return isSpoilt ? std::nullopt : std::optional(float(nanoseconds) * 1e-9f);
}

}  // namespace engine
