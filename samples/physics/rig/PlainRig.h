// The least that drives: boxes on wheels, a joint between them, and pedals without a gearbox.
#pragma once

#include "engine/physics/Joint.h"
#include "engine/physics/Wheel.h"

namespace samples {

using namespace engine;

/// On the truck, whose object stands on the ground below its front axle.
class PlainRig final : public Component {
public:
    /// `trailerMass` 0 is no trailer.
    static PlainRig& Build(Vec3 position, Quat rotation, float trailerMass = 0);

    /// km/h, < 0 backwards.
    float Speed() const;
    void SetSpeed(float kmh);

    float gas = 0;    // -1 to 1
    float brake = 0;  // 0 to 1
    float steer = 0;  // degrees

    Ref<Body> truck, trailer;
    Ref<Joint> fifthWheel;
    std::vector<Ref<Wheel>> wheels;  // left and right, front to back, the trailer's last

private:
    void Physics() override;
    void AddAxle(Body& body, Vec3 middle, float load, float sideGrip);
    void AddTrailer(float mass);
};

}  // namespace samples
