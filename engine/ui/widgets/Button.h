// Something to tap.
#pragma once

#include "engine/ui/Touchable.h"

namespace engine {

/// Its element has the state :pressed while a finger holds it, and :disabled while it is not interactable.
class Button : public Control {
public:
    /// Runs the listeners as if it had been tapped.
    void Click() { onClick.Raise(); }

    WidgetEvent<> onClick{"onClick"};

    void PointerDown(const Pointer& pointer) override;
    void PointerUp(const Pointer&) override { ShowPressed(false); }
    void PressLost() override { ShowPressed(false); }
    void PointerClick(const Pointer& pointer) override;
};

}  // namespace engine
