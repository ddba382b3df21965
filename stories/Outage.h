// The wire is down for longer than the game's own repetitions last.
#pragma once

#include "stories/Robot.h"

namespace stories {

/// For what the game sends again by itself: the first is carried out, but no answer comes through.
inline void LoseEveryTry(Robot& robot, const std::string& call) {
    constexpr int repeats = 3;
    robot.Fail(call, Mishap::LostReply);
    for (int repeat = 0; repeat < repeats; ++repeat) robot.Fail(call);
}

}  // namespace stories
