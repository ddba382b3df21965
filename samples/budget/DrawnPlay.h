// Draws each frame of a play as on a phone, and remembers the longest of each part of it.
#pragma once

#include "samples/budget/FrameMeter.h"

namespace samples {

/// From its making to its end. What lies behind a loading screen doesn't count.
class DrawnPlay {
public:
    DrawnPlay();
    ~DrawnPlay();
    DrawnPlay(const DrawnPlay&) = delete;

    /// Reports the part that ends.
    void Enter(std::string name);
    double LongestFrame() const { return longestOfAll; }

private:
    void Take(const FrameTake& frame);

    const std::pair<int, int> size;
    std::string part;
    bool wasCovered = true;   // when the frame before ended
    FrameTake longest;        // of this part
    double longestOfAll = 0;  // ms
};

}  // namespace samples
