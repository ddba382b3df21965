// The bar across the top of the menu: the player and their level, the balances, and the ways to shop, mail and
// settings.
#pragma once

#include "engine/ui/widgets/Bar.h"
#include "game/menu/MenuScreens.h"
#include "game/ui/VantPanel.h"
#include "game/ui/widgets/Indicators.h"

namespace game {

/// It stands above the object that others switch off. The balances follow the inventory by themselves.
class TopBarWithProfilePanel final : public VantPanel {
public:
    static inline InstanceRef<TopBarWithProfilePanel> Instance;

    /// In the next frame; a bar that can be seen is left alone.
    void ShowTopBar() { Restart(enabling, EnableBar()); }
    void DisableBar();
    /// As a screen wants it.
    void Suit(MenuScreen::TopBar look);
    void UpdateTopBar();
    void SetRedDots();

    Ref<UIGroup> canvasG;
    Ref<Button> profileButton, friendsButton, mailButton, shopButton, settingsButton;
    Ref<Object> withoutProfileBackground;
    Ref<Text> displayNameText, profileLevelText, profileTotalExpText;
    Ref<Image> driverPictureImage;
    Ref<Bar> profileLevelBar;
    Ref<Object> profileButtonRedDot, mailButtonRedDot;
    FIELDS(TopBarWithProfilePanel, canvasG, profileButton, friendsButton, mailButton, shopButton, settingsButton,
           withoutProfileBackground, displayNameText, profileLevelText, profileTotalExpText, driverPictureImage,
           profileLevelBar, profileButtonRedDot, mailButtonRedDot)

private:
    void Created() override;
    void Enabled() override;

    Routine EnableBar();
    void OpenShop();

    RoutineHandle enabling;
};

}  // namespace game
