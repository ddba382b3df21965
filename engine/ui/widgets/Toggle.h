// Something that is on or off: a switch, a tab, a segment, a row that can be chosen.
#pragma once

#include "engine/ui/Touchable.h"

namespace engine {

/// Its element has the state :on. Inside a ToggleGroup, turning one on turns the others off, and they say so first.
class Toggle : public Control {
public:
    bool IsOn() const { return on; }
    /// Raises `changed` unless it was so already.
    void SetOn(bool value) { Change(value, true); }
    void SetSilently(bool value) { Change(value, false); }

    WidgetEvent<bool> changed{"changed"};

    void PointerDown(const Pointer& pointer) override;
    void PointerUp(const Pointer&) override { ShowPressed(false); }
    void PressLost() override { ShowPressed(false); }
    void PointerClick(const Pointer& pointer) override;

protected:
    void Created() override;

private:
    void Change(bool value, bool tell);

    bool on = false;
    MORE_FIELDS(Toggle, Control, on)
};

/// Holds every toggle below it that has no nearer group.
class ToggleGroup : public Component {
public:
    /// In the order of the screen, inactive ones too.
    std::vector<Toggle*> Toggles() const;
    /// -1 while none is on.
    int Chosen() const;
    void Choose(int index);

    /// With the index of a toggle that has been turned on, after that toggle's own event.
    WidgetEvent<int> chosen{"chosen"};
};

}  // namespace engine
