// Lets a test take one of the robot's steps.
#pragma once

#include "stories/Robot.h"
#include "tests/support/TestEngine.h"

namespace engine {

/// Runs frames until the step is done. A miss fails the test.
inline void Play(TestEngine& engine, Routine step) {
    const RoutineHandle playing = StartRoutine(AsRoutine([&]() -> Routine {
        try {
            co_await step;
        } catch (const stories::Miss& miss) {
            ADD_FAILURE_AT(miss.place.file_name(), int(miss.place.line())) << miss.what();
        }
    }));
    while (playing.IsRunning()) engine.RunFrames();
}

}  // namespace engine
