// What the camera director asks of the screens of a drive. They derive from these, and there is none in the menu.
#pragma once

#include "game/ui/ScreenRoot.h"

namespace game {

/// Stands on the canvas of all screens of the drive.
class DrivingScreens : public ScreenRoot {
public:
    static inline InstanceRef<DrivingScreens> Instance;

    /// The camera's fades lie between the two orders.
    void LieAboveFades(bool above) { Owner().Get<Canvas>()->order = above ? shownOrder : hiddenOrder; }

    int hiddenOrder = 0, shownOrder = 0;
    FIELDS(DrivingScreens, hiddenOrder, shownOrder)

protected:
    void Created() override {
        ScreenRoot::Created();
        Instance.LastWins(this);
    }
};

/// The screen that can show the right mirror as a picture.
class MirrorScreen : public VantPanel {
public:
    static inline InstanceRef<MirrorScreen> Instance;

    Ref<UIGroup> rMirrorPanel;
    Ref<Button> rMirrorPanelButton;  // beside a ButtonImageSelector
    FIELDS(MirrorScreen, rMirrorPanel, rMirrorPanelButton)

protected:
    void Created() override {
        VantPanel::Created();
        Instance.LastWins(this);
    }
};

}  // namespace game
