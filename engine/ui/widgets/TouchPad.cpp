#include "engine/ui/widgets/TouchPad.h"

namespace engine {

REGISTER_COMPONENT(TouchPad);
REGISTER_COMPONENT(Joystick);
REGISTER_COMPONENT(TurningWheel);

Vec2 TouchPad::Share() const { return glm::clamp(FromCentre() * Vec2(0.5f, -0.5f) + 0.5f, 0.0f, 1.0f); }

Vec2 TouchPad::FromCentre() const {
    const Vec2 half = glm::max(OwnElement().Size() / 2.0f, 1.0f);
    return (OwnElement().FromScreen(finger.position) - half) / half * Vec2(1, -1);
}

void TouchPad::PointerDown(const Pointer& pointer) {
    if (held || !IsInteractable()) return;
    held = true;
    finger = pointer;
    ShowPressed(true);
    Follow(true);
    pressed.Raise();
    moved.Raise();
}

void TouchPad::Drag(const Pointer& pointer) {
    if (!held || pointer.id != finger.id) return;
    finger = pointer;
    movement = Movement() + pointer.movement;
    movedInFrame = Time::FrameCount();
    Follow(false);
    moved.Raise();
}

void TouchPad::PointerUp(const Pointer& pointer) {
    if (!held || pointer.id != finger.id) return;
    held = false;
    ShowPressed(false);
    LetGo();
    released.Raise();
}

void Joystick::Follow(bool) {
    const Vec2 travel = glm::max(OwnElement().Size() - knob->Size(), 1.0f) / 2.0f;
    const Vec2 pull = FromCentre() * OwnElement().Size() / 2.0f / travel;
    const float length = std::min(glm::length(pull), 1.0f);
    direction = Normalise(pull) * InverseLerp(deadZone, 1, length);
    knob->SetShift(Normalise(pull) * length * travel * Vec2(1, -1));
}

void Joystick::LetGo() {
    direction = Vec2(0);
    if (knob) knob->SetShift(Vec2(0));
}

void TurningWheel::Follow(bool justPressed) {
    const Vec2 place = FromCentre();
    const std::optional<float> before = justPressed ? std::nullopt : fingerAngle;
    fingerAngle.reset();
    if (glm::length(place) < deadZone) return;
    fingerAngle = Degrees(std::atan2(place.x, place.y));
    if (before) SetAngle(angle + DeltaAngle(*before, *fingerAngle));
}

void TurningWheel::Frame() {
    if (!IsHeld() && angle != 0) SetAngle(MoveToward(angle, 0, returnSpeed * Time::Delta()));
}

void TurningWheel::SetAngle(float degrees) {
    angle = Clamp(degrees, -limit, limit);
    if (rim) rim->SetLocalEuler({0, 0, -angle});
}

}  // namespace engine
