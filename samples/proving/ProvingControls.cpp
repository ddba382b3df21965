// The driving screen of the proving ground. Fingers, mouse and keys all end in the events of a real drive.
#include "engine/device/Input.h"
#include "engine/object/Scene.h"
#include "engine/ui/Ui.h"
#include "engine/ui/widgets/TouchPad.h"
#include "game/core/events/UIGamePlay.h"
#include "game/vehicle/Circumstances.h"
#include "game/vehicle/input/SteeringWheelController.h"
#include "game/vehicle/trailer/ConnectingCamera.h"
#include "samples/proving/ProvingDriver.h"
#include "samples/proving/ProvingGround.h"

namespace game {

using namespace Vant::Events;

class ProvingControls final : public Component {
    void Enabled() override;
    void Frame() override;

    void PressButtonsByKeys();
    void WorkPedals();
    void Steer();
    void Show(const MTC_CarControllerV3& truck);

    void SwitchEngine();
    void SwitchDirection();
    void SwitchCruise();
    void ChangeCruiseSpeed(float by);
    void Slower() { ChangeCruiseSpeed(-5); }
    void Faster() { ChangeCruiseSpeed(5); }
    void NextControlType();
    void GiveWayToSecurityCamera(bool showing);

    Ref<UIGroup> driving, securityCamera;
    Ref<Text> task, gear;
    Ref<SteeringWheelController> wheel;
    Ref<Object> arrows;
    Ref<Element> instruments;
    Ref<TouchPad> leftArrow, rightArrow, gasPedal, brakePedal;
    Ref<Button> engineButton, directionButton, handBrakeButton, cruiseButton, slowerButton, fasterButton;
    Ref<Button> placeButton, truckButton, parkingButton, steeringButton, hourButton, restartButton, cameraButton;
    FIELDS(ProvingControls, instruments, driving, securityCamera, task, gear, wheel, arrows, leftArrow, rightArrow,
           gasPedal, brakePedal, engineButton, directionButton, handBrakeButton, cruiseButton, slowerButton,
           fasterButton, placeButton, truckButton, parkingButton, steeringButton, hourButton, restartButton,
           cameraButton)

    Ref<ProvingGround> ground;
    bool gas = false, brake = false;
    float steering = 0;
};

REGISTER_COMPONENT(ProvingControls);

void ProvingControls::Enabled() {
    ground = FindFirst<ProvingGround>();
    Listen<&ProvingControls::SwitchEngine>(engineButton->onClick);
    Listen<&ProvingControls::SwitchDirection>(directionButton->onClick);
    Listen<&ProvingControls::SwitchCruise>(cruiseButton->onClick);
    Listen<&ProvingControls::Slower>(slowerButton->onClick);
    Listen<&ProvingControls::Faster>(fasterButton->onClick);
    Listen<&ProvingControls::NextControlType>(steeringButton->onClick);
    Listen<&ProvingControls::GiveWayToSecurityCamera>(ConnectingCamera::showing);
    handBrakeButton->onClick.Replace([] { UIGamePlay::HandBrakeDown.Raise(); });
    cameraButton->onClick.Replace([] { UIGamePlay::ChangeCamera.Raise(); });
    if (!ground) return;
    placeButton->onClick.Add<&ProvingGround::NextPlace>(ground.Get());
    truckButton->onClick.Add<&ProvingGround::NextTruck>(ground.Get());
    parkingButton->onClick.Add<&ProvingGround::NextParkmode>(ground.Get());
    hourButton->onClick.Add<&ProvingGround::NextHour>(ground.Get());
    restartButton->onClick.Add<&ProvingGround::Restart>(ground.Get());
}

void ProvingControls::Frame() {
    if (!PlayerTruck() || !ground) return;
    Show(*PlayerTruck());
    driving->Owner().SetActive(!ProvingDriver::Instance->IsOnFoot());
    if (ProvingDriver::Instance->IsOnFoot()) return;
    WorkPedals();
    Steer();
    PressButtonsByKeys();
}

void ProvingControls::PressButtonsByKeys() {
    const std::pair<Key, const Ref<Button>&> keys[] = {
        {Key::E, engineButton},   {Key::R, directionButton},  {Key::Space, handBrakeButton},
        {Key::K, cruiseButton},   {Key::Minus, slowerButton}, {Key::Plus, fasterButton},
        {Key::G, placeButton},    {Key::T, truckButton},      {Key::P, parkingButton},
        {Key::M, steeringButton}, {Key::N, hourButton},       {Key::Home, restartButton},
        {Key::C, cameraButton}};
    for (const auto& [key, button] : keys)
        if (Service<Input>().WasPressed(key)) button->Click();
    MTC_Settings::Instance().useTelemetry ^= Service<Input>().WasPressed(Key::F3);
}

void ProvingControls::WorkPedals() {
    const Input& input = Service<Input>();
    const bool gasNow = gasPedal->IsHeld() || input.IsHeld(Key::W) || input.IsHeld(Key::Up);
    const bool brakeNow = brakePedal->IsHeld() || input.IsHeld(Key::S) || input.IsHeld(Key::Down);
    if (gasNow && !gas && !PlayerTruck()->engineRunning) UIGamePlay::StartEngine.Raise();
    if (std::exchange(gas, gasNow) != gasNow) (gas ? UIGamePlay::GasDown : UIGamePlay::GasUp).Raise();
    if (std::exchange(brake, brakeNow) != brakeNow) (brake ? UIGamePlay::BrakeDown : UIGamePlay::BrakeUp).Raise();
    gasPedal->OwnElement().Set(state::pressed, gas);
    brakePedal->OwnElement().Set(state::pressed, brake);
}

void ProvingControls::Steer() {
    const Input& input = Service<Input>();
    const bool left = leftArrow->IsHeld() || input.IsHeld(Key::A) || input.IsHeld(Key::Left);
    const bool right = rightArrow->IsHeld() || input.IsHeld(Key::D) || input.IsHeld(Key::Right);
    const float wanted = float(right) - float(left);

    const ControlType type = PlayerControlSettings().ControlType;
    if (type == ControlType::Steering && wanted != 0) {
        // The wheel on the screen has the last word in every frame, so keys turn that, a little ahead of the tyres.
        const float lock = Clamp(PlayerTruck()->_steerInput + wanted * 0.15f, -1, 1);
        wheel->steeringWheelAngle = lock * wheel->steeringWheelMaximumsteerAngle;
    } else if (type == ControlType::Tilt && wanted != steering) {
        Service<Input>().Feed({.kind = InputEvent::Kind::Tilt, .value = wanted});  // a desk cannot be tilted
    } else if (type == ControlType::Arrows && wanted != steering) {
        wanted == 0 ? UIGamePlay::LeftRightInputUp.Raise() : UIGamePlay::LeftRightInputDown.Raise(right, left);
    }
    steering = wanted;
}

void ProvingControls::Show(const MTC_CarControllerV3& truck) {
    constexpr std::string_view Gears[] = {"D1", "D2", "D3", "D4", "D5", "D6"};
    task->SetText(ground->Task());
    gear->SetText(truck.direction < 0 ? "R" : Gears[std::min<size_t>(truck.currentGear, std::size(Gears) - 1)]);
    instruments->Set(state::on, IsViewFromCab());
    engineButton->OwnElement().Set(state::on, truck.engineRunning);
    cruiseButton->OwnElement().Set(state::on, truck.activeCruise);
    directionButton->OwnElement().Set(state::on, truck.direction < 0);
    handBrakeButton->OwnElement().Set(state::on, truck.handbrakeInput > 0);
    wheel->Owner().SetActive(PlayerControlSettings().ControlType == ControlType::Steering);
    arrows->SetActive(PlayerControlSettings().ControlType == ControlType::Arrows);
}

void ProvingControls::SwitchEngine() {
    if (PlayerTruck()) (PlayerTruck()->engineRunning ? UIGamePlay::StopEngine : UIGamePlay::StartEngine).Raise();
}

void ProvingControls::SwitchDirection() {
    if (PlayerTruck()) UIGamePlay::ChangeDirection.Raise(PlayerTruck()->isReverseGear ? 0 : -1);
}

void ProvingControls::SwitchCruise() {
    constexpr float Slowest = 20;
    if (const MTC_CarControllerV3* truck = PlayerTruck())
        UIGamePlay::CruiseEnabled.Raise(!truck->activeCruise, std::max(std::round(truck->speed), Slowest));
}

void ProvingControls::ChangeCruiseSpeed(float by) {
    if (const MTC_CarControllerV3* truck = PlayerTruck())
        UIGamePlay::CruiseEnabled.Raise(
            true, Clamp((truck->activeCruise ? truck->cruiseKM : std::round(truck->speed)) + by, 5, truck->maxspeed));
}

void ProvingControls::NextControlType() {
    ControlType& type = PlayerControlSettings().ControlType;
    type = ControlType((int(type) + 1) % 3);
    UIGamePlay::LeftRightInputUp.Raise();
    UIGamePlay::UpdateDisplaySettings.Raise();
}

void ProvingControls::GiveWayToSecurityCamera(bool showing) {
    driving->opacity = showing ? 0 : 1;
    securityCamera->opacity = showing ? 1 : 0;
}

}  // namespace game
