// How many pictures a second a window shows: so many that they come evenly, and few while nothing moves.
#pragma once

namespace engine {

class FramePace {
public:
    static constexpr float Full = 60, Half = 30, Idle = 10;  // a second

    /// After each frame: what it took whoever took longest, and whether anything in it moved or was touched.
    void Note(float seconds, bool moved);
    float Rate() const;

private:
    int judged = 0, missed = 0;  // frames since the last verdict
    int goodVerdicts = 0;        // in a row
    int stillFrames = 0;
    bool isHalved = false;
};

}  // namespace engine
