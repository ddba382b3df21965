// Decides which screen of the menu is shown, and opens those that have a way in of their own.
//
// game/menu is the home of a player between two drives:
//
//   UIManagerMenu            this class. A screen takes part by carrying one of its fields as its id
//   MainMenuPanel            the hub: its buttons, and the way into it
//   HubPopUps                what lies over the hub, and what opens by itself
//   TruckView.h              the orbit round the truck, and the markers that follow it
//   TopBarWithProfilePanel   player, balances, shop, mail and settings
//   RedDotUIManager          whether something waits behind a button
//   Advice.h                 what the manager and the mechanic say once
//   EnvironmentManagerMenu   which truck the menu shows, and its maker's sign
//
// Screens lie side by side in `mainParent` and take turns. Overlays (shop, mail, settings, profile, wheel) hide it,
// and ReturnFromOverlay brings back whatever was there.
#pragma once

#include "game/menu/TopBarWithProfilePanel.h"
#include "game/ui/MenuHub.h"

namespace game {

class UIManagerMenu final : public MenuHub {
public:
    static inline InstanceRef<UIManagerMenu> Instance;

    void ShowPanelWithFade(const Ref<UIGroup>& target) override;
    void ShowPanelWithFadeNoHide(const Ref<UIGroup>& target) { switcher.Overlay(target); }
    void ShowMainMenuPanelWithFade();
    void ShowSelectMissionPanel() { ShowPanelWithFade(MainMenuPanel); }
    void ShowMainMenuFadePanel(bool state, float duration);
    void HideAllPanel();
    /// Has arrived, and no other screen has taken its place or lies over it; pop-ups don't count.
    bool IsInFront(const Ref<UIGroup>& screen) const;

    /// It is faded rather than switched off, so that the screens in it miss no event.
    void HideMainParent() { HideGroup(mainParent); }
    void ShowMainParent();
    /// For the back buttons of shop, mail, settings and profile.
    void ReturnFromOverlay();
    void BloomEffect() { Restart(flashing, FlashBloom()); }

    /// Switches a screen's object on, and counts the click of that name.
    static void Open(const Ref<Object>& screen, std::string_view button);

    void OpenShop() override;
    void OpenShowroom() override;
    void OpenProfilePanel();
    void OpenLuckyWheelPanel();
    void OpenDailyLoginPanel();
    void OpenSpecialOffer();
    void OpenFastTravel();

    /// The player owns neither it nor its truck.
    static bool HasSpecialOffer();
    void BackToMenuFromProfile();
    void CloseSpecialOffer();
    void OpenWelcomeDialogProfile();

    void CoverForShowroom() override;
    void ReturnFromSettings() override;
    void PutAwayCompany() override;
    bool ShowsNewGarage() const override;
    Ref<UIGroup> OnMissionPanel() const override;

    Ref<UIGroup> MainMenuPanel, MainMenuFadePanel, FreeDrivePanel, QuickMissionPanel, CareerPanel, SpecialPanel,
        ShowroomPanel, ModeSelectionPanel, TruckPassPanel, VipPanel, ShowGameTypeSelectionPanel, FastTravelPanel,
        CompanyPanel, OnlinePanel, ProfileRootPanel, SettingsRootPanel, ShopPanel, FriendsPanel, MailPanel,
        DailyLoginPanel, SpecialOfferPanel, LuckyPanel, MyTrucksUpgradePanel, MyTrucksCustomizePanel,
        MyDriversDetailsPanel, MyDriversSendJobPanel, CreateRoutePanel, JoinRoutePanel;
    // What is switched on before a screen's event.
    Ref<Object> showroomPanel, companyPanel, companyRootPanel, shopPanelNew, mailPanel, settingsPanel, profilePanel,
        luckyWheelPanel, dailyLoginPanel, onlinePanel, fastTravelPanel, missionsPanel, drivePanel, vipPanel,
        careerMissionPanel, quickMissionPanel, specialMissionPanel;
    Ref<Object> specialModeSelectPanel, onlineRoot, topBar;
    Ref<UIGroup> mainParent;
    Ref<TopBarWithProfilePanel> topBarWithProfile;
    FIELDS(UIManagerMenu, MainMenuPanel, MainMenuFadePanel, FreeDrivePanel, QuickMissionPanel, CareerPanel,
           SpecialPanel, ShowroomPanel, ModeSelectionPanel, TruckPassPanel, VipPanel, ShowGameTypeSelectionPanel,
           FastTravelPanel, CompanyPanel, OnlinePanel, ProfileRootPanel, SettingsRootPanel, ShopPanel, FriendsPanel,
           MailPanel, DailyLoginPanel, SpecialOfferPanel, LuckyPanel, MyTrucksUpgradePanel, MyTrucksCustomizePanel,
           MyDriversDetailsPanel, MyDriversSendJobPanel, CreateRoutePanel, JoinRoutePanel, showroomPanel, companyPanel,
           companyRootPanel, shopPanelNew, mailPanel, settingsPanel, profilePanel, luckyWheelPanel, dailyLoginPanel,
           onlinePanel, fastTravelPanel, missionsPanel, drivePanel, vipPanel, careerMissionPanel, quickMissionPanel,
           specialMissionPanel, specialModeSelectPanel, onlineRoot, topBar, mainParent, topBarWithProfile)

    std::string lastPanel = "mainMenu";  // or "showroom" or "company": what an overlay returns to
    Ref<Object> specialOfferObject;
    bool isAmericanTruck = false;  // which special offer is open

private:
    void Created() override;
    void Enabled() override;
    void Started() override;

    bool CoversWorld(const Ref<UIGroup>& screen) const;
    Routine FlashBloom();

    RoutineHandle flashing;
    bool shopBroughtTopBar = false;  // the screen under the shop shows the balances itself
};

}  // namespace game
