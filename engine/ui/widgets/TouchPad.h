// An area that follows a finger for as long as it is down.
#pragma once

#include "engine/ui/Touchable.h"

namespace engine {

/// Its element has the state :pressed while it is held. Others that rest on it change nothing.
class TouchPad : public Control {
public:
    bool IsHeld() const { return held; }
    /// The finger that holds it, or held it last. It starts where it took hold: another one may have held it before.
    const Pointer& Finger() const { return finger; }
    /// Where the finger is on the element: 0..1 from the top left.
    Vec2 Share() const;

    /// At the press and at every move.
    WidgetEvent<> moved{"moved"};

    void PointerDown(const Pointer& pointer) override;
    void PointerUp(const Pointer& pointer) override;
    Drags TakesDrags() const override { return Drags::AtOnce; }
    void Drag(const Pointer& pointer) override;

private:
    Pointer finger;
    bool held = false;
};

}  // namespace engine
