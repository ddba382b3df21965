// A player who means no good. It taps whatever it finds, also twice and while things fade; it shops and claims, drives
// badly, loses calls of the backend, turns the clock, and ends the game without warning.
//
//     ./play --headless --scene monkey --seed 7 --profile starter >steps.txt
//     ./play --headless --seed 7 --profile starter --script steps.txt
//
// Each step is a line of a script (Script.h), printed before it is taken. So the second line does it all again, even
// what ended in a crash. Every few steps the monkey goes home, and everything must be in order there.
#pragma once

#include <deque>

#include "stories/Robot.h"

namespace stories {

class Monkey {
public:
    Monkey(const Robot& robot, uint64_t seed) : robot(robot), random(seed) {}

    /// It depends only on the seed, on what is in sight, and on the steps before.
    std::string NextStep();

private:
    struct Trick;

    void Plan();
    void Play(std::span<const Trick> tricks);
    template <class T>
    const T& OneOf(std::span<const T> things) {
        return things[random.Range(0, int(things.size()))];
    }

    void Touch();
    void TouchAgain();
    void Swipe();
    void Stray();
    void PressKey();
    void Write();
    void LoseCall();
    void Lose(std::string_view call);
    void Inspect();
    void Skip();
    void EndGame();
    void SetOff();
    void RunErrand();
    void Board();
    void DriveWell();
    void DriveBadly();
    void GoOddWays();
    void Pause();

    /// One that is in reach, those that it knows least before all others.
    std::string AnyControl();

    const Robot& robot;
    Random random;
    std::map<std::string, int> timesTouched;
    std::deque<std::string> plan;
    std::string lastTouched;
    int tricksToHome = 0;
};

/// Plays for so many seconds, or until something is wrong.
Routine RunWild(Robot& robot, float seconds);

}  // namespace stories
