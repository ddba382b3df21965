// A player with two thumbs and a small screen, at the wheel for the first time: he sees late, decides seldom, judges
// roughly, and his thumbs err. Backing up he leaves to the robot.
#pragma once

#include <deque>

#include "engine/object/Random.h"
#include "stories/driving/Outlook.h"
#include "stories/driving/Steersman.h"

namespace stories {

class Newcomer final : public Steersman {
public:
    explicit Newcomer(uint64_t seed) : Steersman(5), dice(seed) {}

    float WheelsOver(const Rig& rig, const Way& way, size_t at) override;
    float KmhOver(const Rig& rig, const Way& way, size_t at) override;
    float WheelsOn(const Rig& rig, const Leg& leg, float along, float aside) override;
    float KmhOn(const Rig& rig, const Leg& leg, float along) override;
    float Berth() const override { return outlook.Berth(); }
    bool BacksOff() const override { return outlook.IsBlocked(); }
    Hands Work(const Rig& rig, float wheelDegrees, float kmh, const Hands& before) override;

private:
    static constexpr float SeesAfter = 0.4f, DecidesEvery = 0.33f;  // seconds
    static constexpr float PlaceSpread = 0.15f;                     // m to the side; twice that is the most
    static constexpr float WaySpread = Radians(0.75f);              // of directions, likewise

    struct Sight {
        double at = 0;
        float wheels = 0, kmh = 0, speed = 0;  // degrees and km/h that would be right, and his own km/h
    };
    void LookAhead(const Rig& rig, const Outlook::Line& line);
    /// What he sees by now of all that has been.
    Sight Look(Sight now);
    float WheelsAlongRoad(const Rig& rig, const Leg& leg, float along, float aside);
    void Turn(float wanted);
    void HoldArrow(const Rig& rig, float wanted);
    void Press(const Sight& seen);
    /// Around 0, mostly within 1.
    float Error();

    Random dice;
    std::deque<Sight> sights;
    float placeError = 0, wayError = 0;  // m, radians
    float runsWide = 0;                  // 1/m by which he feels the truck turn less than its wheels would

    Outlook outlook;
    double looksAt = 0;

    // His decisions, and the times at which they end
    double decidesAt = 0, arrowUntil = 0, gasUntil = 0, brakeUntil = 0;
    float lock = 0;
    engine::Key arrow = engine::Key::None;
    bool speedsUp = false, slowsDown = false;
};

}  // namespace stories
