// The patrol car that measures speed at the roadside, and the front room of a police station.
#pragma once

#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/sound/AudioSource.h"
#include "records/Record.h"

namespace game {

/// Stops a truck that is too fast, shows it from the verge, and takes its photograph. It does so once.
class PoliceCarViolation final : public Component {
public:
    /// True while its camera has the screen.
    static Event<bool> showing;

    float violationMaxSpeed = 50;  // tenths of a km/h
    Ref<Camera> camera;
    FIELDS(PoliceCarViolation, violationMaxSpeed, camera)

private:
    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void Frame() override { PostLimit(IsApproached()); }
    /// The truck is between the sign that announces the check and the car.
    bool IsApproached() const;
    void PostLimit(bool posted);
    void PoliceCarViolationShow(Ref<Object> car);
    Routine WaitCam();
    void RenderCam();
    void HideCamera();

    Ref<AudioSource> siren;
    bool once = true;
    bool isChecking = false;
    bool isLimitPosted = false;
};

/// One for each scene with a cell: shows and hides the rooms.
class PoliceDepartmentManager final : public Component {
    void Enabled() override;
};

/// On the room, which it has hidden again when the player leaves it.
class PoliceDepartmentInManager final : public Component {
public:
    Ref<Object> canvas;
    FIELDS(PoliceDepartmentInManager, canvas)

private:
    void Enabled() override;
    void OnTriggerExit(OtherCollider other);
};

/// Marks the way into a station.
class PoliceDepartmentTriggerArea final : public Component {};

}  // namespace game
