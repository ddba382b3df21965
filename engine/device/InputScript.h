// Plays touches and keys by time, along the same path as fingers.
//
// One step a line: the real seconds since Play, a verb, and what it needs. Positions are pixels from the top left; the
// number of the finger may be left out. # begins a comment.
//
//     0.5  tap 640 360          1.0  down 200 600 1       1.2  move 260 600 1      2.0  up 1
//     3.0  press W              9.0  release W            9.5  key Escape          10   type Hello there
//     11   wheel -2             12   tilt 0.3             13   axis LeftX -0.5     14   blur
#pragma once

#include <deque>

#include "engine/device/Input.h"

namespace engine {

class InputScript final : public System {
public:
    /// Throws an InputError that names `source` and the line.
    void Play(std::string_view text, std::string_view source = "script");
    bool IsPlaying() const { return !steps.empty(); }

private:
    friend class Input;

    struct Step {
        double time;
        InputEvent event;
    };

    void FeedDueEvents(Input& input);

    std::deque<Step> steps;
};

}  // namespace engine
