// The steering wheel on the screen: fingers turn it, and it publishes its value in every frame.
#pragma once

#include "engine/ui/Touchable.h"
#include "records/Record.h"

namespace game {

class SteeringWheelController final : public Touchable {
public:
    /// -1 to 1 in hundredths.
    float GetSteeringWheelInput() const;
    void ResetInput();
    bool isSteeringWheelPressed() const { return !fingers.empty(); }

    Ref<Object> steeringWheelTexture;             // what is seen to turn
    float steeringWheelMaximumsteerAngle = 270;   // degrees
    float steeringWheelCenterDeadZoneRadius = 5;  // pixels
    float steeringWheelResetPosSpeed = 20;
    FIELDS(SteeringWheelController, steeringWheelTexture, steeringWheelMaximumsteerAngle,
           steeringWheelCenterDeadZoneRadius, steeringWheelResetPosSpeed)

    float steeringWheelAngle = 0;  // clockwise
    float input = 0;

private:
    void SwitchedOff() override { ResetInput(); }
    void FrameEnd() override;

    Drags TakesDrags() const override { return Drags::AtOnce; }
    void PointerDown(const Pointer& pointer) override;
    void PointerUp(const Pointer& pointer) override;
    void PointerMove(const Pointer& pointer) override;

    /// Degrees round the centre, clockwise.
    float TurnOf(const Pointer& pointer) const;
    void ReturnToMiddle();
    void Publish();

    std::vector<int> fingers;  // one may rest on it while another turns it
    float turned = 0;          // degrees in this frame, by the finger that turned it furthest
};

}  // namespace game
