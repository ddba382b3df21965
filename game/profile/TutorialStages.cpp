#include "game/profile/TutorialStages.h"

#include "engine/assets/Template.h"
#include "game/backend/PF_Inventory.h"
#include "game/backend/PF_Profile.h"
#include "game/core/events/GamePlay.h"
#include "game/core/events/PlayFab.h"
#include "game/core/events/UICommon.h"
#include "game/core/events/UIMenu.h"
#include "game/core/events/UITutorial.h"
#include "game/garage/ShowroomPanel.h"
#include "game/garage/ShowroomPopUps.h"
#include "game/profile/TutorialManager.h"
#include "game/root/GameManager.h"
#include "game/vehicle/Circumstances.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/world/VantSceneManager.h"

namespace game {

using namespace Vant::Events;

REGISTER_COMPONENT(UITutorialQuickMission);
REGISTER_COMPONENT(UITutorialSkip);

bool HasBoughtTutorialTruck() {
    const auto isThatModel = [](const Shared<InventoryTruck>& truck) { return truck->ItemId == TutorialTruck(); };
    return std::ranges::count_if(GetPfInventory().truckList, isThatModel) > 1;
}

void UITutorialQuickMission::Enabled() {
    if (TutorialManager::Instance->currentSceneType != VantSceneType::GameScene) return;
    Listen(UITutorial::ShowGarageArrows, [this] { Start(ShowGarageArrows()); });
    Listen<&UITutorialQuickMission::EnteredTruck>(GamePlay::EnteredTruck);
    Listen<&UITutorialQuickMission::TrailerDistancePlayer>(GamePlay::TrailerDistancePlayer);
    Listen(UITutorial::CloseTruckControlPanel, [this] {
        if (!std::exchange(knowsControls, true)) TellOfMirrors();
    });
    Listen(GamePlay::TrailerConnected, [] { UITutorial::ShowFollowNavigationPanel.Raise(); });
    Listen(GamePlay::TrailerBraked, [] { UITutorial::ShowMissionCompletedPanel.Raise(); });
}

Routine UITutorialQuickMission::ShowGarageArrows() {
    constexpr Vec3 besideDoor{-2.2f, 0, 1.8f};
    if (directToGarageArrows || !PlayerTruck()) co_return;
    directToGarageArrows = co_await Instantiate("GarageArrow", Ref(&PlayerTruck()->Owner()));
    if (!directToGarageArrows) co_return;
    directToGarageArrows->SetLocalPosition(besideDoor);
    directToGarageArrows->SetActive(!tutorialOnce);
}

void UITutorialQuickMission::EnteredTruck() {
    if (directToGarageArrows) directToGarageArrows->SetActive(false);
    if (!std::exchange(tutorialOnce, true)) UITutorial::ShowStartEngineButtonPanel.Raise();
}

// The trailer says it in every frame.
void UITutorialQuickMission::TrailerDistancePlayer(bool near) {
    if (std::exchange(isNearTrailer, near) || !near) return;
    ++mirrorOpenCount;
    TellOfMirrors();
}

// The truck may stand near its trailer from the start, while the driver is still on foot.
void UITutorialQuickMission::TellOfMirrors() {
    if (knowsControls && mirrorOpenCount == 1) UITutorial::ShowUseMirrorPanel.Raise();
}

void UITutorialSkip::Enabled() {
    Listen<&UITutorialSkip::SkipButton>(skipButton->onClick);
    Listen(PlayFab::OnProfileTutorialStateChanged, [this](TutorialState state) {
        currentTutorialState = state;
        CheckTutorialState();
    });
    Listen<&UITutorialSkip::HideButton>(UITutorial::ShowGarageCreatedPanel);
    Listen<&UITutorialSkip::HideButton>(GamePlay::TrailerBraked);
    Listen<&UITutorialSkip::OnMissionCompleted>(PlayFab::OnMissionCompleted);
    Listen<&UITutorialSkip::OnProfileTalentChanged>(PlayFab::TalentLevelUpgraded);
    Listen(UIMenu::TruckBoughtForTutorial, [this] {
        if (isSkipping) UICommon::DailyLoginRewardClaim.Raise();
    });
    Listen<&UITutorialSkip::OnDailyLoginRewardClaimed>(PlayFab::OnDailyLoginRewardClaimed);

    HideButton();
    const ProfileGeneral& general = *GetPfProfile().profileGeneral;
    if (general.ProfileState != ProfileState::Tutorial) return Destroy(Owner());
    currentTutorialState = general.TutorialState;
    CheckTutorialState();
}

void UITutorialSkip::Disabled() {
    if (isSkipping && TutorialManager::Instance) TutorialManager::Instance->DestroyTutorials();
}

void UITutorialSkip::CheckTutorialState() {
    using enum TutorialState;
    if (currentTutorialState == None || currentTutorialState == Create || currentTutorialState == Done)
        return Destroy(Owner());
    if (isSkipping || TutorialManager::Instance->currentTutorialLocalState == TutorialLocalState::GarageCreated)
        HideButton();
}

void UITutorialSkip::SkipButton() { GameManager::Instance->OpenSkippedDialog(); }

void UITutorialSkip::OnMissionCompleted() {
    const auto& talents = GetPfProfile().profileTalent->talentList;
    if (!isSkipping) return HideButton();
    if (!talents.empty()) UIMenu::TalentLevelUp.Raise(talents.front()->TalentType);
}

void UITutorialSkip::OnProfileTalentChanged() {
    if (!isSkipping) return;
    if (const Shared<StoreEntry> truck = OfferOfTruck(TutorialTruck()))
        UIMenu::ShowroomTruckPurchase.Raise(truck->PurchaseItemId, truck->SalePrice);
}

void UITutorialSkip::OnDailyLoginRewardClaimed() {
    if (isSkipping) {
        GetPfProfile().FinishTutorial();
        TutorialManager::Instance->currentTutorialLocalState = TutorialLocalState::Done;
        PlayFab::WaitingProcessClose.Raise(false);
        if (CurrentSceneType() == VantSceneType::MenuScene) {
            UIMenu::ShowMainMenuPanel.Raise();
        } else {
            VantSceneManager::Instance->LoadSceneAsync(VantSceneType::MenuScene);
        }
    }
    Destroy(Owner());
}

}  // namespace game
