// What the common screens ask of the menu's hub. There is none in other scenes, and they then only close.
#pragma once

#include "engine/object/Object.h"

namespace game {

class MenuHub : public engine::Component {
public:
    static inline engine::InstanceRef<MenuHub> Instance;

    virtual void OpenShop() = 0;
    /// Covers the way into the showroom with the small loading animation, from its start.
    virtual void CoverForShowroom() = 0;
    /// Brings back the shop, the showroom, the company or the hub itself: whichever the settings were opened from.
    virtual void ReturnFromSettings() = 0;

protected:
    void Created() override { Instance.LastWins(this); }
};

}  // namespace game
