// The screen at a fuel pump.
#pragma once

#include "engine/ui/Ui.h"
#include "game/records/Record.h"

namespace game {

class FuelLoadPanel final : public Component {
public:
    static inline InstanceRef<FuelLoadPanel> Instance;

    bool IsFullyShown() const { return canvasGroup && canvasGroup->opacity == 1; }

    Ref<UIGroup> canvasGroup;
    bool inFuelArea = false;  // the driver stands at a pump
    FIELDS(FuelLoadPanel, canvasGroup, inFuelArea)

private:
    void Created() override { Instance.LastWins(this); }
};

}  // namespace game
