// The base of the sheets that ask something over the screens of this folder: <mission-popup>.
#pragma once

#include "game/ui/VantPanel.h"

namespace game {

class MissionPopUp : public VantPanel {
public:
    /// From the first moment on nothing below it can be pressed.
    void Open() {
        PanelActivator::ActivePopUpWithEffect(canvasGroup);
        canvasGroup->blocksInput = true;
    }
    void Close() { PanelActivator::DeActivePanelWithFade(canvasGroup); }
    bool IsShown() const { return canvasGroup->opacity > 0; }
};

}  // namespace game
