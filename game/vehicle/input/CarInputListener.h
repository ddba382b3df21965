// Turns the events of the driving screen into the inputs of the controller beside it.
#pragma once

#include "engine/object/Object.h"
#include "records/Record.h"

namespace game {

class MTC_CarControllerV3;

/// The share of the brakes that pedal and hand brake apply.
inline constexpr float BrakePressure = 0.6f;

class CarInputListener final : public Component {
public:
    bool handBrakeDownBool = false;  // as the driver has left it; the auto brake, too, writes handbrakeInput

private:
    void Created() override;
    void Enabled() override;
    void Started() override;
    void Frame() override;

    void GasDown();
    void GasUp();
    void BrakeDown();
    void BrakeUp();
    void HandBrakeDown() { handBrakeDownBool = !handBrakeDownBool; }
    void HandBrakeUp();
    void CarRepair();
    void GearUpDown(int dir);
    void CruiseEnabled(bool activeCruise, float kmCruise);
    bool MayCruise() const;
    void EndCruise();
    void LeftRightInputDown(float right, float left) { SteerInput(right - left); }
    void LeftRightInputUp() { SteerInput(0); }
    void SteerInput(float value);
    void TiltInput();
    void StartEngine();
    void StopEngine();
    void UpdateDisplaySettings();
    void OnFuelFail();
    void OnUpdateFuel();

    Ref<MTC_CarControllerV3> truck;
    bool isBraking = false;      // the pedal is held, which gas overrides
    bool isCruiseShown = false;  // what the screen has last heard of it
    bool hasRunDry = false;      // only then does fuel start the engine
    bool isDriverOut = false;
    bool isSwitchedOff = false;  // by hand; it brakes once it stands
    bool awaitsEngine = false;   // a drive that is gone on with may begin on a slope
};

}  // namespace game
