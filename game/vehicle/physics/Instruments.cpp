// What the controller shows in the cab: the two needles and the steering wheel.
#include "content/fleet/Rows.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/vehicle/records/TruckProperties.h"

namespace game {

void MTC_CarControllerV3::TakeInstruments() {
    speedArrow = scp->speedArrow;
    rpmArrow = scp->rpmArrow;
    rpmArrowMultiplier = scp->rpmArrowMultiplier;
    if (!engineRunning) rpmArrowAngle = -content::RpmArrowIdle;
    if (!scp->steeringWheel || scp->steeringWheel == SteeringWheel) return;
    SteeringWheel = scp->steeringWheel;
    orgSteeringWheelRot = SteeringWheel->LocalRotation();
}

void MTC_CarControllerV3::MoveNeedles() {
    constexpr float DegreesPerKmh = 145.0f / 125, DegreesPerSecond = 100;
    constexpr float LowestRevs = 3500, HighestRevs = 6000;
    constexpr float Standing = 0.1f;  // km/h: on its springs a truck never comes to rest altogether
    const float shown = speed < Standing ? 0 : speed * mileMultiplier;
    if (speedArrow) speedArrow->SetLocalRotation(AngleAxis(shown * DegreesPerKmh, Axis::Right));
    if (!rpmArrow) return;
    const float running = (Clamp(engineRPM, LowestRevs, HighestRevs) - LowestRevs) / rpmArrowMultiplier;
    const float target = engineRunning ? running : -content::RpmArrowIdle;
    // As a number, not as a rotation: the short way to the far end of the scale leads through its gap.
    rpmArrowAngle = MoveToward(rpmArrowAngle, target, Time::Delta() * DegreesPerSecond);
    rpmArrow->SetLocalRotation(AngleAxis(rpmArrowAngle, Axis::Right));
}

void MTC_CarControllerV3::TurnSteeringWheel() {
    using enum SteeringWheelRotateAround;
    if (!SteeringWheel) return;
    const float wheels = FrontLeftWheelCollider->wheelCollider().steerAngle;
    Vec3 axis{0};
    axis[int(steeringWheelRotateAround)] = 1;
    const Quat turned = orgSteeringWheelRot * AngleAxis(wheels * steeringWheelAngleMultiplier, axis);
    const float share = steeringWheelRotateAround == ZAxis ? Time::Delta() * Clamp(speed / 50, 0.5f, 1) * 20 : 1;
    SteeringWheel->SetLocalRotation(Slerp(SteeringWheel->LocalRotation(), turned, Clamp01(share)));

    // One that hangs below the other turns with it.
    const Ref<Object>& plain = scp->lowIntSteeringWheel;
    if (plain && !plain->IsOrIsBelow(*SteeringWheel)) plain->SetLocalRotation(AngleAxis(wheels * 3, Axis::Right));
}

}  // namespace game
