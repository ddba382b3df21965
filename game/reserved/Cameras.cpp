#include "game/reserved/Cameras.h"

#include "engine/device/Input.h"
#include "engine/object/Tween.h"
#include "engine/render/Camera.h"

namespace game {

REGISTER_COMPONENT(CameraRotate);
REGISTER_COMPONENT(CameraRotateAroundObject);
REGISTER_COMPONENT(LookAtCameraDistance);

namespace {

constexpr float Step = 0.02f;  // the orbit counts in frames, whatever their length

Vec2 MouseMovement() { return {Service<Input>().Axis("Mouse X"), Service<Input>().Axis("Mouse Y")}; }

}  // namespace

void CameraRotate::Enabled() {
    if (!targetObject) {
        targetObject = Object::Create("Cam Target");
        targetObject->SetPosition(Owner().Position() + Owner().Forward() * averageDistance);
    }
    currentDistance = desiredDistance = averageDistance;
    xDeg = Angle(Axis::Right, Owner().Right());
    yDeg = Angle(Axis::Up, Owner().Up());
}

void CameraRotate::FrameEnd() {
    if (!targetObject) return;
    const Input& input = Service<Input>();
    const float zoomStep = Step * float(zoomSpeed);
    if (input.IsHeld(Key::MouseMiddle) && input.IsHeld(Key::Alt) && input.IsHeld(Key::Control)) {
        desiredDistance -= std::abs(desiredDistance) * MouseMovement().y * zoomStep * 0.125f;
    } else if (input.Pointer().held) {
        xDeg += MouseMovement().x * xSpeed * Step;
        yDeg -= MouseMovement().y * ySpeed * Step;
        Turn(zoomDampening * Step);
        idleTimer = idleSmooth = 0;
    } else {
        Idle();
    }

    desiredDistance -= input.Axis("Mouse ScrollWheel") * zoomStep * std::abs(desiredDistance);
    desiredDistance = Clamp(desiredDistance, minDistance, maxDistance);
    currentDistance = Lerp(currentDistance, desiredDistance, zoomDampening * Step);
    Owner().SetPosition(targetObject->Position() - (Owner().Forward() * currentDistance + targetOffset));
}

void CameraRotate::Idle() {
    idleTimer += Step;
    if (rotateOnOff > 0 && idleTimer > rotateOnOff) {
        idleSmooth = Clamp01(idleSmooth + (idleSmooth + Step) * 0.005f);
        xDeg += idleSmooth * xSpeed * 0.001f;
    }
    Turn(zoomDampening * Step * 2);
}

void CameraRotate::Turn(float share) {
    yDeg = Clamp(std::fmod(yDeg, 360.0f), float(yMinLimit), float(yMaxLimit));
    Owner().SetRotation(Slerp(Owner().Rotation(), Euler(yDeg, xDeg, 0), share));
}

void CameraRotateAroundObject::Started() {
    xStartedPivot = Owner().WorldEuler().x;
    yStartedPivot = Owner().WorldEuler().y;
}

void CameraRotateAroundObject::Frame() {
    const auto isActive = [](const Ref<Object>& object) { return object && object->IsActiveInHierarchy(); };
    if (reset || !(isActive(b) || isActive(bi))) return;
    GuardPitch(363.9f);
    const Vec3 rotateTo{xStartedPivot - 30 * (yCurrent - yStarted), yStartedPivot + 50 * (xCurrent - xStarted), 0};
    Owner().SetRotation(Slerp(Owner().Rotation(), Euler(rotateTo), 0.1f));
    GuardPitch(364.1f);
}

void CameraRotateAroundObject::GuardPitch(float upperStop) {
    const Vec3 angles = Owner().WorldEuler();
    if (angles.x <= 50) return;
    const float xStop = angles.x > 150 ? upperStop : 49.9f;
    Owner().SetRotation(Slerp(Owner().Rotation(), Euler(xStop, angles.y, angles.z), 10 * Time::Delta()));
    yStarted = yCurrent;
    xStartedPivot = Owner().WorldEuler().x;
}

void LookAtCameraDistance::Frame() {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const Vec3 toCamera = camera->Owner().Position() - Owner().Position();
    if (glm::length(toCamera) >= 200) return;
    // As far as a one-second turn that eases out gets in this frame: each frame would begin a new one.
    Owner().SetRotation(
        Slerp(Owner().Rotation(), LookRotation(toCamera), Eased(Ease::OutQuad, Clamp01(Time::Delta()))));
}

}  // namespace game
