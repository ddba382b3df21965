// A joystick on the screen, for walking and looking, for mirrors and seat. Its first child is the background, and the
// first child of that the handle.
#pragma once

#include "engine/ui/Touchable.h"
#include "records/Record.h"

namespace game {

class JoystickScript final : public Touchable {
public:
    NESTED_ENUM(JoystickModeEnum, Fixed, Dynamic, Following);
    NESTED_ENUM(VectorModeEnum, Real, Normal);
    NESTED_ENUM(TypeFor, charRotate, charMove, seatPosition, lMirrorRotate, rMirrorRotate, interiorCamera);

    void OnBackgroundDrag(const Pointer& pointer);
    void OnBackgroundPointerUp();

    /// Snaps a vector to the nearest of so many directions, one of which lies at that angle in radians.
    static Vec2 DirectionalVector(Vec2 vector, int directions, float simmetryAngle);

    JoystickModeEnum joystickMode = JoystickModeEnum::Fixed;
    VectorModeEnum vectorMode = VectorModeEnum::Real;
    TypeFor currentType = TypeFor::charRotate;
    float deadZone = 0.2f;  // shares of the background's radius
    float clampZone = 1;
    int directions = 0;  // 0: any
    float simmetryAngle = 90;
    FIELDS(JoystickScript, joystickMode, vectorMode, currentType, deadZone, clampZone, directions, simmetryAngle)

    bool IsWorking = false;
    Vec2 Output;  // y up

private:
    void Created() override;
    void Frame() override;

    Drags TakesDrags() const override { return Drags::AtOnce; }
    void PointerDown(const Pointer& pointer) override;
    void BeginDrag(const Pointer& pointer) override;
    void Drag(const Pointer& pointer) override;
    void PointerUp(const Pointer& pointer) override;

    void Take(const Pointer& pointer);
    /// In canvas units from the background's middle, y down.
    Vec2 OnBackground(const Pointer& pointer) const;
    bool IsOnBackground(const Pointer& pointer) const;
    bool Walks() const { return currentType == TypeFor::charMove || currentType == TypeFor::charRotate; }
    void Publish() const;
    void CountTap();

    Ref<Element> background, handle;
    std::optional<int> finger;  // the one that moves it; others that rest on it change nothing
    double interiorResetTime = 0;
    bool interiorReset = false;  // the last touch was a short tap
};

}  // namespace game
