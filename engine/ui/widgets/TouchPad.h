// Controls that follow one finger for as long as it is down: a plain area, a joystick, a wheel.
#pragma once

#include "engine/ui/Touchable.h"

namespace engine {

/// Its element has the state :pressed while it is held. Further fingers are ignored.
class TouchPad : public Control {
public:
    bool IsHeld() const { return held; }
    /// The finger that holds it, or held it last.
    const Pointer& Finger() const { return finger; }
    /// In this frame, in pixels of the screen.
    Vec2 Movement() const { return movedInFrame == Time::FrameCount() ? movement : Vec2(0); }
    /// Where the finger is on the element: 0..1 from the top left.
    Vec2 Share() const;

    WidgetEvent<> pressed{"pressed"};
    /// At the press and at every move.
    WidgetEvent<> moved{"moved"};
    WidgetEvent<> released{"released"};

    void PointerDown(const Pointer& pointer) override;
    void PointerUp(const Pointer& pointer) override;
    Drags TakesDrags() const override { return Drags::AtOnce; }
    void Drag(const Pointer& pointer) override;

protected:
    /// Before the events, with `Finger` up to date.
    virtual void Follow(bool justPressed) {}
    virtual void LetGo() {}
    /// From the middle of the element as it was laid out, in halves of its size, y up.
    Vec2 FromCentre() const;

private:
    Pointer finger;
    Vec2 movement{0};
    int64_t movedInFrame = -1;
    bool held = false;
};

class Joystick : public TouchPad {
public:
    /// y up, at most 1 long, zero inside the dead zone.
    Vec2 Direction() const { return direction; }

    float deadZone = 0.1f;

private:
    void Follow(bool justPressed) override;
    void LetGo() override;

    Ref<Element> knob;
    MORE_FIELDS(Joystick, Control, knob, deadZone)

    Vec2 direction{0};
};

/// Turns with the finger, over several rounds if the limit allows, and runs back when it is let go.
class TurningWheel : public TouchPad {
public:
    /// Degrees clockwise.
    float Angle() const { return angle; }
    /// -1 at the left limit, 1 at the right one.
    float Lock() const { return angle / limit; }

    float limit = 270;
    float returnSpeed = 500;  // degrees a second
    float deadZone = 0.15f;   // share of the radius in which a finger has no direction

private:
    void Follow(bool justPressed) override;
    void Frame() override;
    void SwitchedOff() override { SetAngle(0); }
    void SetAngle(float degrees);

    Ref<Object> rim;
    MORE_FIELDS(TurningWheel, Control, rim, limit, returnSpeed, deadZone)

    float angle = 0;
    std::optional<float> fingerAngle;
};

}  // namespace engine
