// A programmed driver in a real rig: writes the controller's inputs, and notes the worst that happened.
#pragma once

#include "game/vehicle/records/Pools.h"
#include "stories/driving/Rig.h"

namespace records {
enum class WeatherCondition;
}  // namespace records

namespace game {

class RigDriver : public stories::Rig {
public:
    RigDriver(const TruckPool& truck, const TrailerPool* trailer);
    /// Starts the engine, and couples the trailer, if there is one, whose king pin stands below the hitch.
    static Task<RigDriver> GetReady(const TruckPool& truck, const TrailerPool* trailer);

    /// For so many seconds, or until it says so, `drive` is called before each frame.
    Routine Go(float seconds, std::function<void()> drive = {});
    /// Gives the seconds that it took.
    Task<float> GoUntil(std::function<bool()> isDone, std::function<void()> drive = {}, float atMost = 120);

    /// What its wheels feel of the weather.
    void DriveIn(WeatherCondition weather);
    void StartAt(float kmh);
    void HoldSpeed(float kmh);
    /// Steers the front axle onto a point.
    void SteerTo(Vec3 target);
    /// Backs the trailer at walking pace along the forward axis of a line.
    void BackAlong(Vec3 linePoint, Quat lineRotation);
    /// With the pedal as the screen presses it; gives the metres.
    Task<float> BrakeToAStop();

    /// A point so many metres behind the king pin.
    Vec3 OnTrailer(float behind) const;
    Vec3 Tail() const;
    /// Degrees, > 0 when the truck points right of the trailer.
    float Fold() const;

    struct Worst {
        float lean = 0, fold = 0;  // degrees
        float gap = 0;             // m in the fifth wheel
        int wheelsUp = 0, wheelsWatched = 0;
    };

    Worst worst;

private:
    void Watch();
    void SteerWheelsTo(float degrees);

    std::vector<Ref<Wheel>> wheels;
};

}  // namespace game
