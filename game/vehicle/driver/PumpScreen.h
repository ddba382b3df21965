// What driver and cameras ask of the screen at a fuel pump, which derives from this.
#pragma once

#include "game/ui/VantPanel.h"

namespace game {

class PumpScreen : public VantPanel {
public:
    static inline InstanceRef<PumpScreen> Instance;

    bool IsFullyShown() const { return canvasGroup->opacity == 1; }

    bool inFuelArea = false;  // the driver stands at a pump

protected:
    void Created() override {
        VantPanel::Created();
        Instance.LastWins(this);
    }
};

}  // namespace game
