// The robot at the wheel, for one errand. Each ends early when a screen takes the controls away.
#pragma once

#include "stories/driving/Cab.h"
#include "stories/driving/Steersman.h"

namespace stories {

/// Those within some 30 m, as text.
std::string CarsAround(const Rig& rig);

class Driver : public Tracked {
public:
    Driver(Robot& robot, Target errand)
        : robot(robot), errand(std::move(errand)), steersman(robot.AtTheWheel()), cab(robot) {}

    /// Waits for the controls, gets the truck ready, and runs the work until it ends, `isDone` holds, or a screen has
    /// come between.
    Routine Run(Routine work, std::function<bool()> isDone = {});

    Routine BackUnder(Ref<Object> trailer);
    Routine ParkOn(Ref<Object> bay);
    /// Over the yard until the front axle stands there.
    Routine PullUpAt(Vec2 point, std::optional<float> heading);
    /// Along the lanes of this cell. True if they have led into the next.
    Task<bool> Travel(Vec3 goal);
    /// Straight on, without a look at what lies there.
    Routine RollOnTo(Vec2 point);

    [[noreturn]] void GiveUp(std::string_view why) const;

private:
    static constexpr float LongestPush = 5;  // seconds against something that doesn't yield

    /// One frame.
    Routine Work(float wheelDegrees, float kmh);
    Routine Halt();
    /// This and FollowLanes are false if the truck has run up against something on the way.
    Task<bool> Follow(Way way);
    Routine BackAlong(Way out, bool endsInBay);
    Routine BackInto(Stance bay);
    Routine DriveInto(Stance bay);
    /// Drives as planned. Backs off and plans anew where there is no way, or something that stands in it.
    Routine Manoeuvre(std::function<Way(Manoeuvres&)> plan);
    /// False if there is no room behind.
    Task<bool> BackOff();
    Routine JoinLanes(Vec3 goal, Leg& leg);
    Task<bool> FollowLanes(const Leg& leg);

    /// From the front bumper on.
    float KmhAmongCars(std::span<const Vec3> line);
    float KmhAmongCars(std::span<const Stance> way);
    /// `aside` is how far left of its lane it drives.
    float KmhInTraffic(const Leg& leg, float along, float aside);
    void NoteContact(const Collision& contact);

    Robot& robot;
    Target errand;
    std::shared_ptr<Steersman> steersman;
    Cab cab;
    std::optional<Rig> rig;
    std::function<bool()> isDone;
    float secondsKeptOut = 0, secondsStuck = 0, secondsStanding = 0;
    bool edges = false;  // on, since the others wait as well
    std::string lastContact;
    double lastContactTime = 0;
};

}  // namespace stories
