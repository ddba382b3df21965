// The main thread's time inside OpenGL, which belongs to the driver and not to the game.
#pragma once

#include <chrono>

namespace samples {

/// The first call puts a stopwatch between the program and the driver, and gives none.
std::chrono::nanoseconds GlTime();

}  // namespace samples
