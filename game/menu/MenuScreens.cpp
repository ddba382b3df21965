#include "game/menu/MenuScreens.h"

#include "game/core/events/UICommon.h"
#include "game/core/events/UIMenu.h"

namespace game {

std::vector<MenuScreen> MenuScreens() {
    using namespace Vant::Events::UIMenu;
    using namespace Vant::Events::UICommon;
    using enum MenuScreen::Kind;
    using enum MenuScreen::TopBar;
    constexpr bool World = true, Truck = true, No = false;
    return {
        {"MainMenuPanel", {}, Place, "mainMenu", Whole, World},

        {"ModeSelectionPanel", &ShowModeSelectionPanel, Place, "gameModes", None, No, Truck},
        {"QuickMissionPanel", &ShowQuickMissionPanel, Place, "gameModes", None, No, Truck},
        {"CareerPanel", &ShowCareerMissionPanel, Place, "gameModes", None, No, Truck},
        {"specialModeSelectPanel", {}, Place, "gameModes", None, No, Truck},
        {"SpecialPanel", &ShowSpecialMissionPanel, Place, "gameModes", None, No, Truck},
        {"FreeDrivePanel", &ShowFreeDrivePanel, Place, "gameModes", Trimmed, No, Truck},
        {"ShowGameTypeSelectionPanel", &ShowGameTypeSelectionPanel, Place, "gameModes", Trimmed, No, Truck},
        {"FastTravelPanel", &Vant::Events::UIMenu::ShowFastTravelPanel, Place, "gameModes", None, World, Truck},
        {"OnlinePanel", &ShowOnlinePanel, Place, "gameModes", None, No, Truck},
        {"CreateRoutePanel", &ShowCreateRoutePanel, Place, "gameModes", None, No, Truck},
        {"JoinRoutePanel", &ShowJoinRoutePanel, Place, "gameModes", None, No, Truck},
        {"VipPanel", &ShowVipPanel, Place, "gameModes", Trimmed, World, Truck},
        {"TruckPassPanel", &ShowTruckPassPanel, Place, "gameModes", Trimmed, World, Truck},

        {"ShowroomPanel", &ShowShowroomPanel, Place, "showroom", Trimmed, World},
        {"CompanyPanel", &ShowCompanyPanel, Place, "company", Trimmed, World},
        {"MyTrucksUpgradePanel", &ShowMyTrucksUpgradePanel, Place, "company", Trimmed, World},
        {"MyTrucksCustomizePanel", &ShowMyTrucksCustomizePanel, Place, "company", Trimmed, World},
        {"MyDriversDetailsPanel", &ShowCompanyDriversDetailsPanel, Place, "company", Trimmed, World},
        {"MyDriversSendJobPanel", &ShowMyDriversSendJobPanel, Place, "company", Trimmed, World},

        {"ShopPanel", &ShowShopPanel, Overlay, "shop", Trimmed, No, Truck},
        {"MailPanel", &ShowMailPanel, Overlay, "mail", None, No, Truck},
        {"SettingsRootPanel", &ShowSettingsPanel, Overlay, "settings"},
        {"ProfileRootPanel", &ShowProfileRootPanel, Overlay, "profile", None, No, Truck},
        {"FriendsPanel", &ShowFriendsPanel, Overlay, "friends", Trimmed, No, Truck},

        {"DailyLoginPanel", &ShowDailyLoginPanel},
        {"LuckyPanel", &ShowLuckyPanel},
        {"watchToEarnPanel", &ShowWatchToEarnPanel},
        {"followUsPopUpPanel", &ShowFollowUsPanel},
        {"steamDirectPanel", &ShowSteamDirectPanel},
        {"proPackPanel", &ShowProPackPanel},
        {"proPackPrizePanel"},
        {"SpecialOfferPanel"},
        {"newAchievementPopUpPanel"},
        {"newLevelUpPanel"},
        {"continueMissionPopUpPanel"},
    };
}

}  // namespace game
