#include "game/menu/HubPopUps.h"

#include "engine/assets/Preferences.h"
#include "game/backend/PF_Inventory.h"
#include "game/backend/PF_Profile.h"
#include "game/cameras/CameraManager.h"
#include "game/cameras/PictureLook.h"
#include "game/core/events/PlayFab.h"
#include "game/core/events/UICommon.h"
#include "game/core/events/UIMenu.h"
#include "game/menu/MainMenuPanel.h"
#include "game/menu/UIManagerMenu.h"
#include "game/profile/LevelUp.h"
#include "game/profile/TutorialManager.h"
#include "game/ui/layers/DialogManager.h"
#include "game/vehicle/Circumstances.h"

namespace game {

namespace UICommon = Vant::Events::UICommon;
namespace UIMenu = Vant::Events::UIMenu;
using namespace PanelActivator;

REGISTER_COMPONENT(HubPopUps);
REGISTER_COMPONENT(HubBlur);

void HubPopUps::Created() { Instance.LastWins(this); }

void HubPopUps::Enabled() {
    Listen(UIMenu::ShowFollowUsPanel, [this](bool state) { FadeOpen(followUsPopUpPanel, state, PanelSeconds); });
    Listen(UIMenu::ShowSteamDirectPanel, [this](bool state) { FadeOpen(steamDirectPanel, state, PanelSeconds); });
    Listen(UICommon::ShowWatchToEarnPanel, [this] { ActivePanelWithFade(watchToEarnPanel); });
    Listen(UICommon::CloseWatchToEarnPanel, [this] { DeActivePanelWithFade(watchToEarnPanel); });
    Listen<&HubPopUps::ShowProPackPanel>(UICommon::ShowProPackPanel);
    Listen(UICommon::CloseProPackPanel, [this] { DeActivePanelWithFade(proPackPanel); });
    Listen<&HubPopUps::CloseLuckyPanel>(UICommon::CloseLuckyPanel);
    Listen<&HubPopUps::LevelUpClose>(UIMenu::LevelUpClose);
    Listen(Vant::Events::PlayFab::OnMissionReset, [this] { DeActivePopUpWithEffect(continueMissionPopUpPanel); });
}

void HubPopUps::Frame() {
    quietSeconds = IsAnyOpen() || TutorialManager::Instance->ShowsHint() ? 0 : quietSeconds + Time::Delta();
}

bool HubPopUps::IsAnyOpen() const {
    const UIManagerMenu& menu = *UIManagerMenu::Instance;
    if (isShowingLevel || menu.specialOfferObject || DialogManager::Instance->IsOpen() ||
        CameraManager::Instance->loadingPanel->IsActiveSelf() || MainMenuPanel::Instance->IsTravellingHome())
        return true;
    const UIGroup* const popUps[] = {newAchievementPopUpPanel.Get(),  followUsPopUpPanel.Get(), steamDirectPanel.Get(),
                                     continueMissionPopUpPanel.Get(), watchToEarnPanel.Get(),   proPackPanel.Get(),
                                     menu.DailyLoginPanel.Get(),      menu.LuckyPanel.Get()};
    return std::ranges::any_of(
        popUps, [](const UIGroup* popUp) { return popUp->opacity > 0 && popUp->Owner().IsActiveInHierarchy(); });
}

void HubPopUps::HideAll() {
    achievementPanel->SetActive(false);
    for (const Ref<UIGroup>& popUp : {newAchievementPopUpPanel, newLevelUpPanel, followUsPopUpPanel, steamDirectPanel,
                                      continueMissionPopUpPanel, watchToEarnPanel})
        DeActivePanel(popUp);
}

bool HubPopUps::CheckContinueMission() {
    DeActivePanel(continueMissionPopUpPanel);
    if (!PlayerDrive().HasStoredMission()) return false;
    ActivePopUpWithEffect(continueMissionPopUpPanel);
    return true;
}

bool HubPopUps::CheckLevelUp() {
    if (isShowingLevel || !LevelWatch::Instance->HasNews() || TutorialManager::Instance->IsGuiding()) return false;
    isShowingLevel = true;
    UIMenu::ShowLevelUpPanel.Raise();
    return true;
}

void HubPopUps::LevelUpClose() {
    isShowingLevel = false;
    DeActivePanel(newLevelUpPanel);
    const MainMenuPanel& hub = *MainMenuPanel::Instance;
    if (hub.currentPanel == "mainMenu" && hub.OwnElement().IsInteractable()) CheckNewAchievement();
}

void HubPopUps::CheckNewAchievement() {
    const bool isNew = nullptr != FirstWhere(GetPfProfile().profileAchievement->profileAchievementDataList,
                                             [](const ProfileAchievementData& one) { return !one.Showed; });
    achievementPanel->SetActive(isNew);
    if (!isNew) return PresentOffer();
    UIMenu::ShowNewAchievementPopUpPanel.Raise();
    ActivePopUpWithEffect(newAchievementPopUpPanel);
}

void HubPopUps::PresentOffer() {
    if (std::exchange(specialOfferOrProPackShowed, true) || TutorialManager::Instance->IsGuiding()) return;
    Preferences& preferences = Service<Preferences>();
    const int turn = preferences.GetInt("offerType");
    if (turn % 2 != 0) {
        UIManagerMenu::Instance->OpenSpecialOffer();
    } else if (GetPfInventory().inventoryProPackList.empty()) {
        proPackPanel->Owner().SetActive(true);
        UICommon::ShowProPackPanel.Raise();
    }
    preferences.SetInt("offerType", turn + 1);
}

// The map and the offices raise the event without switching the pop-up on, so it has not heard it.
void HubPopUps::ShowProPackPanel() {
    if (proPackPanel->Owner().IsActiveSelf()) return ActivePanelWithFade(proPackPanel);
    proPackPanel->Owner().SetActive(true);
    UICommon::ShowProPackPanel.Raise();
}

void HubPopUps::CloseLuckyPanel() {
    UIManagerMenu& menu = *UIManagerMenu::Instance;
    DeActivePanelWithFade(menu.LuckyPanel);
    ActivePanel(menu.mainParent);
    menu.topBar->SetActive(true);
}

void HubPopUps::OpenWatchToEarn() {
    UIManagerMenu::Open(watchToEarnPanel->Owner(), "watchToEarn");
    UICommon::ShowWatchToEarnPanel.Raise();
}

void HubPopUps::OpenFollowUs() {
    UIManagerMenu::Open(followPanel, "followUs");
    UIMenu::ShowFollowUsPanel.Raise(true);
}

void HubPopUps::OpenSteamDirect() {
    UIManagerMenu::Open(steamPanel, "steam");
    UIMenu::ShowSteamDirectPanel.Raise(true);
}

void HubPopUps::OpenProPack() {
    UIManagerMenu::Open(proPackPanel->Owner(), "pro_pack");
    UICommon::ShowProPackPanel.Raise();
}

void HubBlur::FrameEnd() { Cover(Owner().Get<UIGroup>()->opacity); }

void HubBlur::Cover(float share) {
    const bool covered = std::exchange(covers, share > 0);
    if (!covered && !covers) return;
    if (!UIManagerMenu::Instance) return;  // the whole menu goes
    const UIManagerMenu& menu = *UIManagerMenu::Instance;
    menu.mainParent->opacity = menu.topBar->Get<UIGroup>()->opacity = 1 - share;
    if (covered != covers) BlurWorld(covers);
}

}  // namespace game
