// A story: what a player does and sees, told top to bottom, in the real game on the real backend.
//
//     Routine BuysAHorn(Robot& robot) {
//         co_await robot.Tap("garageButton");
//         co_await robot.See("HornPanel");
//         co_await robot.Picture("horn");
//         const int64_t before = Cash(), price = robot.AmountOf("HornPanel/priceText");
//         co_await robot.Tap("HornPanel/buyButton");
//         co_await robot.CheckBooks();
//         Judge(Cash() == before - price, "a horn costs what its tag says");
//     }
//     STORY(BuysAHorn, "story-garage-horn", "A horn is tried and bought", .profile = "collector");
//
// It is a scene: `./play --scene NAME` shows it, `--headless` only judges it, `--tour DIR` saves its pictures, and
// `--picture FILE.png` the frame of its end or its miss. Besides a miss and its own verdicts, these fail it: an error
// in the log, a missing text, a fault of layout at a See, and an error pop-up that is open at its end.
#pragma once

#include "stories/Robot.h"

namespace stories {

struct Story {
    std::string name;
    std::string purpose;
    std::function<Routine(Robot&)> tell;
    /// Of server/script/Profiles.h; the story then begins in the menu. "new" and none (a fresh device): at the splash.
    std::string profile;
    /// Where it plays.
    std::string scene = "game";

    static bool Register(Story story);
    static const Story* Find(std::string_view name);
};

// The cache's balances.
int64_t Cash();
int64_t Diamonds();
int64_t TruckCoins();

}  // namespace stories

#define STORY(function, storyName, storyPurpose, ...)                    \
    [[maybe_unused]] static const bool ENGINE_JOIN(story, __COUNTER__) = \
        ::stories::Story::Register({.name = storyName, .purpose = storyPurpose, .tell = function, __VA_ARGS__})
