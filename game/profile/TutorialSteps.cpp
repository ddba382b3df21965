#include "game/profile/TutorialSteps.h"

#include "game/backend/PF_Inventory.h"
#include "game/backend/PF_Profile.h"
#include "game/cameras/CameraManager.h"
#include "game/cloudfunctions/PF_Azure.h"
#include "game/core/events/UICommon.h"
#include "game/core/events/UIMenu.h"
#include "game/core/events/UITutorial.h"
#include "game/economy/PF_Economy.h"
#include "game/menu/MainMenuPanel.h"
#include "game/profile/TutorialManager.h"
#include "game/ui/UIManager.h"

namespace game {

using namespace Vant::Events::UITutorial;
namespace UIMenu = Vant::Events::UIMenu;

REGISTER_COMPONENT(TutorialStep);
REGISTER_COMPONENT(TutorialCreateUserFillPanel);
REGISTER_COMPONENT(TutorialGarageCreatedPanel);
REGISTER_COMPONENT(TutorialSelectMissionPanel);

struct TutorialStepRow {
    enum class Manner {
        Sheet,   // comes and goes at once
        Hint,    // fades, lets every touch through, and moves only the first time
        Guided,  // catches every touch from its event on, and fades in after its delay
        Unseen,  // only its state is noted
    };

    std::string_view name;
    Manner manner;
    Event<>* opensOn = nullptr;
    Event<>* closesOn = nullptr;
    TutorialLocalState state = TutorialLocalState::None;  // None leaves the present one
    void (*onButton)() = nullptr;
    float delay = 0;  // seconds
};

namespace {

using enum TutorialStepRow::Manner;
using State = TutorialLocalState;

constexpr float afterLastStep = panelSeconds + 0.35f;

template <Event<>&... events>
void Raise() {
    (events.Raise(), ...);
}

void OpenMissions() {
    ShowModeSelectionPanel.Raise();
    MainMenuPanel::Instance->OpenMissions();
}

// clang-format off
const TutorialStepRow steps[] = {
    // Creating the profile
    {"TutorialWelcomePanel", Sheet, &ShowTutorialWelcomePanel, &LetsStartButton, State::Welcome, Raise<LetsStartButton>},
    {"TutorialCreateUserPanel", Sheet, &LetsStartButton, &CloseCreateUser, State::CreateUser, Raise<CloseCreateUser>},
    {"TutorialCreateUserFillPanel", Unseen, nullptr, nullptr, State::None, Raise<ShowTutorialUserCreatedPanel>},
    {"TutorialUserCreatedPanel", Sheet, &ShowTutorialUserCreatedPanel, &CloseTutorialUserCreatedPanel, State::UserCreated,
     Raise<CloseTutorialUserCreatedPanel, ShowSelectCityPanel>},
    {"TutorialSelectCityPanel", Unseen, &ShowSelectCityPanel, nullptr, State::SelectCity, Raise<CloseSelectCityPanel>},
    {"TutorialGarageTakenPanel", Unseen, &ShowGarageTakenPanel, nullptr, State::GarageTaken},
    {"TutorialSelectCountryConfirmPanel", Hint, &ShowTutorialSelectCountryConfirmPanel, &CloseTutorialSelectCountryConfirmPanel},
    {"TutorialSelectCityConfirmPanel", Hint, &ShowTutorialSelectCityConfirmPanel, &CloseTutorialSelectCityConfirmPanel},
    {"TutorialSelectCharacterPanel", Hint, &ShowTutorialSelectCharacterConfirmPanel, &CloseTutorialSelectCharacterConfirmPanel},
    {"TutorialCreateProfileSelectTruckPanel", Hint, &ShowTutorialSelectTruckConfirmPanel, &CloseTutorialSelectTruckConfirmPanel},
    {"TutorialSelectCompanyLogoPanel", Hint, &ShowTutorialSelectCompanyLogoConfirmPanel, &CloseTutorialSelectCompanyLogoConfirmPanel},
    {"TutorialCreateProfileSelectionPanel", Hint, &ShowTutorialCreateProfileSelectionPanel, &CloseTutorialCreateProfileSelectionPanel},

    // The quick mission
    {"TutorialGarageCreatedPanel", Guided, &ShowGarageCreatedPanel, &ShowSelectMissionPanel, State::GarageCreated, nullptr, 8},
    {"TutorialSelectMissionPanel", Guided, &ShowSelectMissionPanel, &ShowModeSelectionPanel, State::SelectMission, OpenMissions, afterLastStep},
};
// clang-format on

/// Null while it is owned, or while the store doesn't sell it.
Shared<EconomyBundle<IEconomyItem>> ProPackOnSale() {
    const BundleList<IEconomyItem>& packs = GetPfEconomy().proPackList;
    if (packs.empty() || !GetPfInventory().inventoryProPackList.empty()) return nullptr;
    return UIManager::Instance->FindProduct(packs.front()->PurchaseItemId) ? packs.front() : nullptr;
}

}  // namespace

void TutorialStep::Created() {
    VantPanel::Created();
    row = std::ranges::find(steps, step, &TutorialStepRow::name);
    ASSERT(row != std::end(steps), "the tutorial has no step ", step);
}

void TutorialStep::Enabled() {
    if (row->opensOn) Listen(*row->opensOn, [this] { Show(); });
    if (row->closesOn) Listen<&TutorialStep::Close>(*row->closesOn);
    if (stepButton && row->onButton) Listen(stepButton->onClick, row->onButton);
    if (dismissButton) Listen<&TutorialStep::Close>(dismissButton->onClick);
    Listen(CloseAllPanel, [this] {
        Close();
        HideGroup(canvasGroup);
    });
}

void TutorialStep::Show() {
    if (row->state != State::None) TutorialManager::Instance->currentTutorialLocalState = row->state;
    switch (row->manner) {
        case Unseen: return;
        case Sheet: ShowGroup(canvasGroup); break;
        case Hint: FadeTo(canvasGroup, 1, panelSeconds); break;
        case Guided: TutorialIn(canvasGroup, panelSeconds, {.delay = row->delay}).KeepOverScenes(); break;
    }
    isOpen = true;
    if (row->manner != Hint || !std::exchange(isWorked, true)) Restart(animating, Animate());
}

Routine TutorialStep::Animate() {
    const float seenFrom = row->manner == Hint ? 0.9f : 0.1f;
    co_await Until([this, seenFrom] { return canvasGroup->opacity >= seenFrom; });
    for (const Ref<AuthoredAnimation>& animation : animationList) animation->Play();
    Appeared();
}

void TutorialStep::Close() {
    isOpen = false;
    if (row->manner == Sheet) return HideGroup(canvasGroup);
    FadeOut(canvasGroup, panelSeconds).KeepOverScenes();
}

void TutorialCreateUserFillPanel::Enabled() {
    TutorialStep::Enabled();
    for (const Ref<Button>& choice : choiceButtons) Listen(choice->onClick, Raise<CloseCreateUserNameIndicators>);
}

void TutorialGarageCreatedPanel::Enabled() {
    TutorialStep::Enabled();
    Listen<&TutorialGarageCreatedPanel::NextPanel>(continueButton->onClick);
}

void TutorialGarageCreatedPanel::Show() {
    Texts& texts = Service<Texts>();
    cityNameText->SetText(texts.Upper(texts.GetOrBlank(NameOf(GetPfProfile().profileGame->CurrentCity))));
    TutorialStep::Show();
}

Routine TutorialGarageCreatedPanel::NextPanel() {
    constexpr float fadeSeconds = 0.4f;
    continueButton->SetInteractable(false);
    CameraManager& cameras = *CameraManager::Instance;
    const Ref<UIGroup> cover = cameras.tutorialFade->Get<UIGroup>();
    cameras.OpenTutorialFade();
    cover->opacity = 0;
    FadeTo(cover, 1, fadeSeconds);
    co_await Seconds(0.6f);

    ShowSelectMissionPanel.Raise();
    UIMenu::ShowMainMenuPanelTweenCompleted.Raise();
    TutorialStateDone();
    co_await FadeTo(cover, 0, fadeSeconds, {.delay = 1 - fadeSeconds});
    cameras.tutorialFade->SetActive(false);
}

void TutorialGarageCreatedPanel::TutorialStateDone() {
    PF_Profile& profile = GetPfProfile();
    ProfileGeneral& general = *profile.profileGeneral;
    const auto isFavourite = [&general](const InventoryTruck& truck) { return truck.ItemId == general.FavoriteTuckId; };
    if (const auto truck = FirstWhere(GetPfInventory().truckList, isFavourite))
        general.SelectedTruckInstanceId = truck->ItemInstanceId;
    TutorialManager::Instance->currentTutorialLocalState = State::Done;
    profile.FinishTutorial();

    if (profile.profileQuickMission->quickMissionList.empty()) return;
    const MissionData& first = *profile.profileQuickMission->quickMissionList.front();
    // Without a mission id the backend knows it for the delivery that is never driven.
    ProfileGame& drive = *profile.profileGame;
    drive.ProfileGameState = ProfileGameState::InGame;
    drive.MissionType = MissionType::QuickMission;
    drive.FromTargetType = FromTargetType::CityToCity;
    drive.FromCity = first.FromCity;
    drive.TargetCity = first.TargetCity;
    PF_Azure::MissionCompleted(TrailerDeliveryType::Fast);
    profile.ResetProfileGame();
}

void TutorialSelectMissionPanel::Enabled() {
    TutorialStep::Enabled();
    Listen(UIMenu::ProPackBought, [this] { proPackPanel->SetActive(false); });
    Listen(buyProButton->onClick, [] {
        if (const auto pack = ProPackOnSale())
            Vant::Events::UICommon::PurchaseProPack.Raise(pack->PurchaseItemId, pack->SalePrice);
    });
}

void TutorialSelectMissionPanel::Show() {
    proPackPanel->SetActive(ProPackOnSale() != nullptr);
    TutorialStep::Show();
}

}  // namespace game
