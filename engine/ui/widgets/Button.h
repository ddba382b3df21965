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

/// Shows one of several looks: lights off, low, high.
class Looks : public Widget {
public:
    int Index() const { return index; }
    void SetIndex(int value);
    /// After the last comes the first.
    void Next() { SetIndex(index + 1); }

    std::vector<Ref<Object>> looks;

private:
    void Created() override { SetIndex(index); }

    int index = 0;
    FIELDS(Looks, looks, index)
};

}  // namespace engine
