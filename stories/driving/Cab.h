// The robot's fingers on the controls of the driving screen.
#pragma once

#include "stories/Robot.h"
#include "stories/driving/Steersman.h"

namespace stories {

/// One finger turns the wheel, two tap the pedals. Where the player has chosen arrows or tilt, keys and tilt steer.
class Cab {
public:
    explicit Cab(Robot& robot) : robot(robot) {}
    ~Cab() { LetGo(); }

    /// The pedals are on the screen, and nothing covers them.
    bool IsInReach();
    /// Starts the engine and lets the hand brake go, as far as that is needed.
    Routine GetReady(const Rig& rig);
    /// At a standstill.
    Routine Shift(const Rig& rig, bool backwards);
    Routine IndicateLeft(const Rig& rig, bool on);
    /// Once a frame.
    void Work(const Rig& rig, const Hands& hands);
    Hands NowDone() const { return {.arrow = heldArrow, .gas = gas.isDown, .brake = brake.isDown}; }
    void LetGo();

private:
    struct Finger {
        int id;
        const char* control;
        Ref<Element> element;
        bool isDown = false;

        /// Null while it isn't shown.
        Element* Control();
        void Set(bool down);
    };

    void ChangeGear(const game::MTC_CarControllerV3& truck);
    void Steer(const Hands& hands);
    void TurnWheel(Element& wheel, const Hands& hands);

    Robot& robot;
    Finger wheel{11, "SteeringWheelController"}, gas{12, "gasBtn"}, brake{13, "brakeBtn"};
    float fingerAngle = 0;  // degrees round the wheel
    int unheardFrames = 0;  // for which a pedal has been down without effect
    double lastGearChange = 0;
    engine::Key heldArrow = Key::None;
};

}  // namespace stories
