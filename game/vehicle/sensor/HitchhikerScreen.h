// What the truck's sensor asks of the screen that offers a hitch-hiker a lift, which derives from this.
#pragma once

#include "game/ui/VantPanel.h"

namespace game {

class HitchhikerScreen : public VantPanel {
public:
    static inline InstanceRef<HitchhikerScreen> Instance;

    /// `isSeatTaken`: somebody is riding along already.
    virtual void PopupShow(bool isSeatTaken) = 0;
    virtual void PopupHide() = 0;

protected:
    void Created() override {
        VantPanel::Created();
        Instance.LastWins(this);
    }
};

}  // namespace game
