// The settings and the layers over all scenes, each as the game brings it up.
#include "engine/object/Scene.h"
#include "engine/object/Session.h"
#include "engine/ui/draw/UiRenderer.h"
#include "game/backend/PF_Profile.h"
#include "game/core/events/Connection.h"
#include "game/core/events/Error.h"
#include "game/core/events/PlayFab.h"
#include "game/core/events/UIGamePlay.h"
#include "game/core/events/UIMenu.h"
#include "game/settings/DrivingSettings.h"
#include "game/settings/SettingsRootPanel.h"
#include "game/ui/UIManager.h"
#include "game/ui/layers/DialogManager.h"
#include "game/ui/layers/LoadingPanel.h"
#include "samples/screens/TrialLanguages.h"

namespace game {
namespace {

namespace Events = Vant::Events;
namespace UIMenu = Events::UIMenu;

Routine Settled(std::string name, float seconds = 0.7f) {
    co_await RealSeconds(seconds);
    co_await Picture(std::move(name));
}

class CommonScreens : public Playable {
    Routine Build() override {
        Owner().Add<PlayFabManager>();
        Owner().Add<UIManager>();
        GetPfProfile().profileGeneral->TutorialState = TutorialState::Done;
        GetPfProfile().profileTime->vantTimeData->Hour = 18;
        Object& screens = LoadScreen("samples/common-screens");
        settings = screens.GetInChildren<SettingsRootPanel>(Among::All);
        pause = screens.GetInChildren<PauseSettingsPanel>();
        screens.FindBelow("openButton")->Get<Button>()->onClick.Add(*this, [this] { OpenSettings(); });
        OpenSettings();
        co_await RealSeconds(0.7f);
    }

    void OpenSettings() {
        settings->Owner().SetActive(true);
        UIMenu::ShowSettingsPanel.Raise();
    }

    // Building, styling, shaping and painting in one go, with no glyph in the atlas yet: the worst that an opening
    // costs.
    Routine Trials() override {
        const std::clock_t start = std::clock();
        Object& screens = LoadScreen("samples/common-screens");
        SettingsRootPanel& second = *screens.GetInChildren<SettingsRootPanel>(Among::All);
        second.Owner().SetActive(true);
        for (const Ref<UIGroup>& group : {second.canvasGroup, second.GeneralSettingsPanel}) ShowGroup(group);
        screens.Get<Canvas>()->Update();
        Service<UiRenderer>().Paint(*screens.Get<Canvas>());
        const double milliseconds = 1000.0 * double(std::clock() - start) / CLOCKS_PER_SEC;
        Destroy(screens);
        Report("settings.opening", milliseconds, "ms");
        co_return;
    }

    Routine Tour() override {
        co_await TourSettings();
        co_await TourLayers();
        co_await TourLanguages();
    }

    Routine TourSettings() {
        co_await Picture("settings-general");
        for (const auto& [tab, name] : std::vector{std::pair(settings->displayButton, "settings-display"),
                                                   {settings->soundButton, "settings-sound"},
                                                   {settings->controlButton, "settings-controls"}}) {
            tab->SetOn(true);
            co_await Settled(name);
        }
        for (const auto& [event, name] : std::vector{std::pair(&UIMenu::ShowLegalPopUpPanel, "settings-legal"),
                                                     {&UIMenu::ShowGDPRChangeSettingsPanel, "settings-consent"},
                                                     {&UIMenu::ShowDeleteAccountPopUpPanel, "settings-delete"}}) {
            event->Raise();
            co_await Settled(name);
        }
        settings->backButton->Click();
        Events::UIGamePlay::ShowPauseSettingsPanel.Raise();
        FindNamed("openButton")->SetActive(false);
        pause->ActivePanel();
        co_await Settled("settings-in-pause");
        pause->DeActivePanel();
    }

    Routine TourLayers() {
        UIMenu::ShowErrorShowroomBuyYourselfCash.Raise();
        co_await Settled("error-cash");
        UIMenu::ShowErrorTalentSkillPoint.Raise("HeavyLift");
        co_await Settled("error-talent");
        Events::Error::HideEventCanvas.Raise();
        Events::Connection::OnConnectionStatusChanged.Raise(ConnectionStatus::NotReachable);
        co_await Settled("no-connection");
        Events::Connection::OnConnectionStatusChanged.Raise(ConnectionStatus::Reachable);

        Events::PlayFab::WaitingProcessFull.Raise();
        co_await Settled("busy", 30.3f);
        Events::PlayFab::WaitingProcessClose.Raise(false);

        DialogManager::Instance->OpenDialog("Manager", "WELCOME TO TOWN ROOKIE!",
                                            "I'm the manager around here. Let's start our first mission and then buy "
                                            "our first truck! Then, I'll guide you so that you can grow.");
        co_await Settled("dialog-manager", 2.3f);
        DialogManager::Instance->Owner().FindBelow("okButton")->Get<Button>()->Click();

        UIMenu::BackToGarageLoading.Raise();
        FindFirst<LoadingPanel>()->ShowProgress(0.964f);
        co_await Settled("loading-progress");
        FindFirst<LoadingPanel>()->DeActivePanel();

        Object& logo = FindFirst<LoadingFadeAnimation>(Among::All)->Owner();
        logo.SetActive(true);
        co_await Settled("loading-logo", 2.4f);
        logo.SetActive(false);
    }

    Routine TourLanguages() {
        AddTrialLanguages();
        OpenSettings();
        for (const std::string_view language : trialLanguages) {
            Service<Texts>().Select(language);
            co_await Settled(Concat("settings-", language));
        }
        Service<Texts>().Select("en");
    }

    Ref<SettingsRootPanel> settings;
    Ref<PauseSettingsPanel> pause;
};

PLAYABLE(CommonScreens, "common-screens", "The settings, and what lies over every scene");

}  // namespace
}  // namespace game
