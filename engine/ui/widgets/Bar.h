// A share shown as the length of a bar, or as a number of lit lamps.
#pragma once

#include "engine/object/Tween.h"
#include "engine/ui/Element.h"

namespace engine {

/// Its element has the state :low while the share is below `lowBelow`.
class Bar : public Widget {
public:
    float Fill() const { return amount; }
    /// Clamped to 0..1.
    void SetFill(float value);
    Tween FillTo(float value, float seconds);

private:
    void Created() override { SetFill(amount); }

    Ref<Element> fill;
    float amount = 0;
    float lowBelow = 0;
    FIELDS(Bar, fill, amount, lowBelow)
};

/// Gives the first so many of its children the state :on.
class Steps : public Widget {
public:
    void SetLit(int count);
    /// Those beyond `total` are hidden.
    void Set(int count, int total);

private:
    void Created() override { SetLit(lit); }

    int lit = 0;
    FIELDS(Steps, lit)
};

}  // namespace engine
