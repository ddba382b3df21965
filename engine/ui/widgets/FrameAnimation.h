// Shows a numbered series of pictures in an image, one after another.
#pragma once

#include "engine/ui/widgets/Image.h"

namespace engine {

/// The pictures have the keys `name` + 0 .. count - 1. All are loaded first, then shown once, in order; one that is
/// missing is left out, and the last stays.
class FrameAnimation : public Widget {
public:
    /// Begins anew if it is playing.
    void Play() { Restart(run, Run()); }
    void Stop() { run.Stop(); }
    bool IsPlaying() const { return run.IsRunning(); }

    /// Once for each run: when the last picture appears, and when its time is over.
    WidgetEvent<> reachedLastFrame{"reachedLastFrame"};
    WidgetEvent<> ended{"ended"};

    std::string name;
    int count = 0;
    float secondsEach = 0.05f;
    FIELDS(FrameAnimation, name, count, secondsEach)

private:
    Routine Run();

    RoutineHandle run;
};

/// Loads `name` + 0 .. count - 1 side by side and gives those that exist, in order.
Task<std::vector<Handle<Texture>>> LoadFrames(std::string name, int count);

}  // namespace engine
