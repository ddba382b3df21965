// The wire is down for longer than the game's own repetitions last, so the player hears of a failure.
#pragma once

#include "stories/Robot.h"

namespace stories {

/// No answer comes through. Unless told otherwise, the first try is carried out all the same.
inline void LoseEveryTry(Robot& robot, const std::string& call, Mishap first = Mishap::LostReply) {
    constexpr int Repeats = 3;
    robot.Fail(call, first);
    for (int repeat = 0; repeat < Repeats; ++repeat) robot.Fail(call);
}

}  // namespace stories
