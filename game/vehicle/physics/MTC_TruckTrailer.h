// The physics of a trailer: its centre of mass, its anti-roll bars, a little drive, and the legs it stands on alone.
#pragma once

#include "engine/physics/Wheel.h"
#include "records/Record.h"

namespace game {

class MTC_CarControllerV3;

class MTC_TruckTrailer final : public Component {
public:
    /// Makes it a child of that truck, and gives its wheels to the truck's brakes.
    void SetCarController(MTC_CarControllerV3& controller);
    /// Back on its legs, brakes on.
    void LeaveTruck();

    Ref<Object> COM;
    std::vector<Ref<Wheel>> wheelColliders;
    std::vector<Ref<Wheel>> legs;  // wheels that never turn
    float antiRoll = 50000;
    uint32_t layerMask = 0;
    FIELDS(MTC_TruckTrailer, COM, wheelColliders, legs, antiRoll, layerMask)

    Ref<MTC_CarControllerV3> carController;
    Ref<Body> rigid;
    std::vector<Ref<Wheel>> leftWheelColliders, rightWheelColliders;

private:
    void Created() override;
    void Physics() override;
    void StandAlone(bool alone);
    void LayShade();
};

}  // namespace game
