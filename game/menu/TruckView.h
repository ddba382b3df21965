// What the hub does with the truck behind it: a drag circles it, and two markers stay with it.
#pragma once

#include "engine/ui/Ui.h"
#include "engine/ui/widgets/Bar.h"
#include "engine/ui/widgets/WorldMarker.h"
#include "game/cameras/ClearSight.h"
#include "records/Record.h"

namespace game {

/// Takes the camera from its slow shots while the player drags on the empty screen, and for a while after.
class MenuOrbit final : public Component {
public:
    /// Folds the angle once into -360..360 before it is clamped.
    static float ClampAngle(float angle, float min, float max);

    bool startRotate = false;  // it has the camera
    float xRotate = 0;         // the yaw that it eases towards, in degrees
    float yRotate = 0;         // and the pitch

private:
    void Frame() override;
    bool MayBegin() const;
    void Begin(const Object& truck);
    void End();
    void FollowDrag();
    void PlaceCamera(const Object& truck);

    Ref<UIGroup> myCanvasGroup;  // the hub's
    float cameraDistance = 10;   // metres
    FIELDS(MenuOrbit, myCanvasGroup, cameraDistance)

    bool canRotate = false;  // the present touch began beside the buttons
    Quat currentRotation{1, 0, 0, 0};
    float cameraTimerForAnimation = 0;  // seconds until it lets go
    Leash leash{1.6f};
};

/// The fuel gauge on the tank, and the marker over the cab while a mission is under way.
class TruckMarkers final : public Component {
public:
    void FuelIndicatorCheck();

private:
    void Enabled() override;
    void FrameEnd() override;
    Routine DelayForFuelCheck();

    Ref<WorldMarker> fuelRect, onMissionRect;
    Ref<UIGroup> fuelCanvasGroup;
    Ref<Bar> fuelImg;
    Ref<Text> fuelCountText;
    FIELDS(TruckMarkers, fuelRect, onMissionRect, fuelCanvasGroup, fuelImg, fuelCountText)
};

}  // namespace game
