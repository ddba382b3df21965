// Cameras that move by themselves, and a sign that turns to them.
#pragma once

#include "engine/object/Object.h"
#include "records/Record.h"

namespace game {

/// Circles a target under the mouse, zooms with its wheel, and begins to turn by itself when left alone.
class CameraRotate final : public Component {
public:
    Ref<Object> targetObject;  // none: a point ahead of it
    Vec3 targetOffset{0};
    float averageDistance = 5, maxDistance = 20, minDistance = 0.6f;
    float xSpeed = 200, ySpeed = 200;
    int yMinLimit = -80, yMaxLimit = 80;  // degrees
    int zoomSpeed = 40;
    float zoomDampening = 5;
    float rotateOnOff = 1;  // seconds alone before it turns; 0: never
    FIELDS(CameraRotate, targetObject, targetOffset, averageDistance, maxDistance, minDistance, xSpeed, ySpeed,
           yMinLimit, yMaxLimit, zoomSpeed, zoomDampening, rotateOnOff)

private:
    void Enabled() override;
    void FrameEnd() override;
    void Idle();
    void Turn(float share);

    float xDeg = 0, yDeg = 0;
    float currentDistance = 0, desiredDistance = 0;
    float idleTimer = 0, idleSmooth = 0;
};

/// Eases towards the rotation that a drag from the started to the current values asks for.
class CameraRotateAroundObject final : public Component {
public:
    float xStarted = 0, yStarted = 0, xCurrent = 0, yCurrent = 0;
    Ref<Object> b, bi;   // it works while one of them is active
    bool reset = false;  // it rests
    FIELDS(CameraRotateAroundObject, xStarted, yStarted, xCurrent, yCurrent, b, bi, reset)

private:
    void Started() override;
    void Frame() override;
    void GuardPitch(float upperStop);

    float xStartedPivot = 0, yStartedPivot = 0;
};

/// Turns to face the main camera while that is near.
class LookAtCameraDistance final : public Component {
    void Frame() override;
};

}  // namespace game
