#include "game/menu/TopBarWithProfilePanel.h"

#include "game/backend/PF_Authentication.h"
#include "game/backend/PF_Inventory.h"
#include "game/backend/PF_Profile.h"
#include "game/core/events/PlayFab.h"
#include "game/core/events/UIMenu.h"
#include "game/economy/PF_Content.h"
#include "game/menu/Advice.h"
#include "game/menu/MainMenuPanel.h"
#include "game/menu/RedDotUIManager.h"
#include "game/menu/UIManagerMenu.h"
#include "game/profile/Standing.h"
#include "game/ui/Figures.h"
#include "game/ui/UIManager.h"
#include "game/vehicle/Circumstances.h"

namespace game {

namespace PlayFab = Vant::Events::PlayFab;
namespace UIMenu = Vant::Events::UIMenu;

REGISTER_COMPONENT(TopBarWithProfilePanel);

namespace {

UIManagerMenu& Menu() { return *UIManagerMenu::Instance; }

}  // namespace

void TopBarWithProfilePanel::Created() {
    VantPanel::Created();
    Instance.FirstWins(this);
}

void TopBarWithProfilePanel::Enabled() {
    using Self = TopBarWithProfilePanel;
    for (Event<>* change :
         {&UIMenu::ShowMainMenuPanel, &UIMenu::ShowShowroomPanel, &UIMenu::ShowShopPanel,
          &UIMenu::ShowMyTrucksUpgradePanel, &UIMenu::ShowMyTrucksCustomizePanel, &PlayFab::OnShowroomInventoryChanged,
          &PlayFab::OnTruckUpgradeInventoryChanged, &PlayFab::OnCustomizeInventoryChanged, &PlayFab::OnProfileNewsRead,
          &PlayFab::OnVirtualCurrencyChanged})
        Listen<&Self::UpdateTopBar>(*change);
    Listen<&Self::UpdateTopBar>(PlayFab::OnCharacterChanged);
    Listen<&Self::UpdateTopBar>(PlayFab::OnMissionCompleted);
    FollowScreens();

    Listen(profileButton->onClick, [] { Menu().OpenProfilePanel(); });
    Listen<&Self::OpenShop>(shopButton->onClick);
    Listen(mailButton->onClick, [this] { OpenOverlay(Menu().mailPanel, "topbarMail", UIMenu::ShowMailPanel, "mail"); });
    Listen(settingsButton->onClick,
           [this] { OpenOverlay(Menu().settingsPanel, "topbarProfile", UIMenu::ShowSettingsPanel, "settings"); });
}

void TopBarWithProfilePanel::FollowScreens() {
    using Self = TopBarWithProfilePanel;
    Listen<&Self::ShowTopBar>(UIMenu::ShowTopBar);
    Listen<&Self::ShowMainMenuPanel>(UIMenu::ShowMainMenuPanel);
    Listen<&Self::DisableBar>(UIMenu::ShowModeSelectionPanel);
    Listen<&Self::DisableBar>(UIMenu::ShowOnlinePanel);

    const auto trim = [this] { SetTrimmed(true); };
    for (Event<>* screen :
         {&UIMenu::ShowShopPanel, &UIMenu::ShowCompanyPanel, &UIMenu::ShowShowroomPanel, &UIMenu::ShowFastTravelPanel,
          &UIMenu::ShowVipPanel, &UIMenu::ShowTruckPassPanel, &UIMenu::ShowFriendsPanel})
        Listen(*screen, trim);
    Listen(UIMenu::ShowFreeDrivePanel, trim);
    for (Event<>* screen : {&UIMenu::ShowCompanyPanel, &UIMenu::ShowShowroomPanel, &UIMenu::ShowShopPanel})
        Listen<&Self::ShowTopBar>(*screen);

    Listen(UIMenu::ShowShopPanel, [] { Menu().HideMainParent(); });
    for (Event<>* overlay : {&UIMenu::ShowProfilePanel, &UIMenu::ShowSettingsPanel, &UIMenu::ShowMailPanel}) {
        Listen(*overlay, [] { Menu().HideMainParent(); });
        Listen<&Self::DisableBar>(*overlay);
    }
}

void TopBarWithProfilePanel::ShowMainMenuPanel() {
    Menu().ShowMainParent();
    SetTrimmed(false);
    ShowTopBar();
}

Routine TopBarWithProfilePanel::EnableBar() {
    co_await NextFrame();
    if (canvasG->opacity != 0) co_return;
    canvasG->blocksInput = canvasG->interactable = true;
    FadeIn(canvasG, 0.5f).KeepOverScenes();
}

void TopBarWithProfilePanel::DisableBar() {
    enabling.Stop();
    HideGroup(canvasG);
}

void TopBarWithProfilePanel::SetTrimmed(bool trimmed) {
    profileButton->Owner().SetActive(!trimmed);
    withoutProfileBackground->SetActive(trimmed);
}

void TopBarWithProfilePanel::UpdateTopBar() {
    const PF_Profile& profile = GetPfProfile();
    displayNameText->SetText(GetPfAuthentication().DisplayName);
    if (const auto character = FindInstance(GetPfInventory().characterList, PlayerProfile().CharacterId))
        UIManager::Instance->SetImageSpriteAsync(character->ItemId, *driverPictureImage);

    const int experience = profile.profileStatistics->Experience;
    const LevelProgress progress = PlayerLevel();
    profileLevelText->SetText(Concat(progress.level));
    profileLevelBar->SetFill(progress.Share());
    profileTotalExpText->SetText(Figures::Amount(experience) + " XP");
    SetRedDots();
}

void TopBarWithProfilePanel::SetRedDots() {
    profileButtonRedDot->SetActive(RedDotUIManager::GetRedDotStatus(RedDotKey::TalentPoint));
    mailButtonRedDot->SetActive(RedDotUIManager::GetRedDotStatus(RedDotKey::Mail));
}

void TopBarWithProfilePanel::OpenOverlay(const Ref<Object>& screen, std::string_view click, Event<>& show,
                                         std::string name) {
    UIManagerMenu::Open(screen, click);
    show.Raise();
    if (std::exchange(MainMenuPanel::Instance->currentPanel, std::move(name)) == "shop")
        Menu().shopPanelNew->SetActive(false);
}

void TopBarWithProfilePanel::OpenShop() {
    Menu().OpenShop();
    GiveOnce(Advice::WelcomeDialogShop, Menu().ShopPanel);
}

}  // namespace game
