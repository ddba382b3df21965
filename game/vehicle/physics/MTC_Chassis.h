// Lets the visible body of a truck lean and its cab bounce, on joints to the truck's own body.
#pragma once

#include "engine/physics/Body.h"
#include "game/vehicle/records/TruckHead.h"

namespace game {

class MTC_CarControllerV3;

class MTC_Chassis final : public Component {
public:
    Ref<TruckHead> _truckHead;
    FIELDS(MTC_Chassis, _truckHead)

    Ref<Object> chassisJoint;                    // the light body that it stands on
    Ref<Object> colliders;                       // its shapes, which belong to the truck's body
    float horizontalLean = 0, verticalLean = 0;  // degrees, while it does without a joint

private:
    void Started() override;
    void Physics() override;

    void HandOverColliders();
    void HangChassis();
    void HangCab();
    void KeepUp(Body& sprung) const;
    void Lean();
    void SuspensionSound();

    Ref<MTC_CarControllerV3> truck;
    Ref<Body> mainRigid;
    std::vector<Ref<Body>> sprungBodies;
    bool isDown = false;  // by the nose
};

}  // namespace game
