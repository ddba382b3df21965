// A new player's way from the splash to the log-in, tapped through on the real backend.
#include "engine/assets/SceneLoader.h"
#include "engine/device/Input.h"
#include "engine/device/kits/Kits.h"
#include "engine/object/Scene.h"
#include "engine/object/Session.h"
#include "game/backend/PF_Authentication.h"
#include "game/core/events/UIInitialize.h"
#include "game/start/UIManagerInitialize.h"

namespace game {
namespace {

namespace UIInitialize = Vant::Events::UIInitialize;

class FirstStart : public Playable {
    Routine Build() override {
        co_await Service<SceneLoader>().Load("Initialize", LoadMode::Single);
        screens = FindFirst<UIManagerInitialize>();
        co_await RealSeconds(3.6f);
    }

    Routine Trials() override {
        co_await Walk(false);
        Judge(!GetPfAuthentication().PlayFabId.empty() && screens->CreateProfilePanel->interactable,
              "three taps lead a new player from the splash into an account");
    }

    Routine Tour() override {
        co_await Picture("splash-road");
        co_await RealSeconds(2.95f);
        co_await Picture("splash");
        co_await Walk(true);
        UIInitialize::ShowAppVersionOptionalPanel.Raise();
        co_await Arrive(screens->ForceUpdatePanel, "update", true);
        screens->ShowPanel(screens->SplashPanel);
        UIInitialize::ShowDownloadPanel.Raise();
        UIInitialize::UpdateDownloadProgressBar.Raise({.size = 240'000'000, .bytes = 96'000'000});
        co_await Picture("download");
        UIInitialize::ShowMaintenancePanel.Raise(true);
        co_await Picture("maintenance");
    }

    Routine Walk(bool withPictures) {
        co_await Arrive(screens->PrivacyPolicyPanel, "privacy", withPictures);
        Tap("agreeButton");
        co_await Arrive(screens->AgeLimitPanel, "age", withPictures);
        Tap("confirmButton");
        co_await Arrive(screens->LoginPanel, "login", withPictures);
        Tap("loginGuest");
        co_await Arrive(screens->CreateProfilePanel, "signed-in", withPictures);
    }

    Routine Arrive(Ref<UIGroup> screen, std::string name, bool withPicture) {
        const double giveUp = Time::RealNow() + 20;
        co_await Until([&] { return screen->interactable || Time::RealNow() > giveUp; });
        co_await RealSeconds(0.3f);
        if (withPicture) co_await Picture(name);
    }

    void Tap(std::string_view button) {
        Service<Input>().Tap(screens->Owner().FindBelow(button)->Get<Element>()->CentreOnScreen());
    }

    Ref<UIManagerInitialize> screens;
};

PLAYABLE(FirstStart, "first-start", "From the splash to the log-in");

}  // namespace
}  // namespace game
