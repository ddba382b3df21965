// A player with two thumbs and a small screen, at the wheel for the first time: he sees late, decides seldom, judges
// roughly, and his thumbs err. Backing up he leaves to the robot.
#pragma once

#include <deque>

#include "engine/object/Random.h"
#include "stories/driving/Steersman.h"

namespace stories {

class Newcomer final : public Steersman {
public:
    explicit Newcomer(uint64_t seed) : Steersman(5), dice(seed) {}

    float WheelsOver(const Rig& rig, const Way& way, size_t at) override;
    float KmhOver(const Rig& rig, const Way& way, size_t at) override;
    float WheelsOn(const Rig& rig, const Leg& leg, float along, float aside) override;
    float KmhOn(const Rig& rig, const Leg& leg, float along) override;
    float Berth() const override { return berth; }
    bool BacksOff() const override { return backsOff; }
    Hands Work(const Rig& rig, float wheelDegrees, float kmh, const Hands& before) override;

private:
    static constexpr float SeesAfter = 0.4f, DecidesEvery = 0.33f;  // seconds
    static constexpr float PlaceSpread = 0.15f;                     // m to the side; twice that is the most
    static constexpr float WaySpread = Radians(0.75f);              // of directions, likewise

    /// What he drives along: the point so many metres on, and so many to the left.
    using Line = std::function<Vec2(float metres, float left)>;
    /// Where his rig would sweep if he kept so far to the left.
    struct Sweep {
        float berth = 0, cost = 0;
        float clear = 0;  // m until it would touch something
        float room = 0;   // the least within the next metres
    };
    Sweep Imagine(const Rig& rig, const Line& line, float left, float reach);
    void LookWhereItSweeps(const Rig& rig, const Line& line);
    float KmhWithin(float kmh) const;

    struct Sight {
        double at = 0;
        float wheels = 0, kmh = 0, speed = 0;  // degrees and km/h that would be right, and his own km/h
    };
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

    std::optional<Manoeuvres> surroundings;
    Vec2 seenFrom{0};
    glm::ivec2 seenCell{0};
    double looksAt = 0;
    Sweep ahead;
    float berth = 0;
    bool backsOff = false;
    Vec2 lastBacked{0};
    int timesBacked = 0;

    // His decisions, and the times at which they end
    double decidesAt = 0, arrowUntil = 0, gasUntil = 0, brakeUntil = 0;
    float lock = 0;
    engine::Key arrow = engine::Key::None;
    bool speedsUp = false, slowsDown = false;
};

}  // namespace stories
