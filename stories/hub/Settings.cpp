// The settings of the menu, tab by tab, with their pop-ups.
#include "game/backend/caches/PF_Settings.h"
#include "stories/Story.h"
#include "stories/hub/Hub.h"

namespace stories {
namespace {

Routine LooksThroughSettings(Robot& robot) {
    co_await StandInHub(robot);
    co_await robot.Tap("settingsButton");
    const auto look = [&](std::string button, std::string panel, std::string picture) -> Routine {
        co_await robot.Tap(button);
        co_await robot.See(panel);
        co_await robot.Picture(picture);
    };
    co_await look("displayButton", "DisplaySettingsPanel", "settings-display");
    co_await look("soundButton", "SoundSettingsPanel", "settings-sound");
    co_await look("controlButton", "ControlSettingsPanel", "settings-controls");
    co_await robot.Tap("generalButton");
    co_await RealSeconds(1);
    Judge(robot.Calls("UpdateUserData SoundSettings") + robot.Calls("UpdateUserData ControlSettings") == 0,
          "looking saves nothing");

    co_await look("legalButton", "LegalPanel", "settings-legal");
    co_await robot.Tap("gDPRButton");
    co_await look("changeSettingsButton", "GDPRChangeSettingsPanel", "settings-consent");
    co_await robot.Tap("GDPRChangeSettingsPanel/continueButton");
    co_await robot.Tap("GDPRPanel/closeButton");
    co_await look("deleteAccountButton", "DeleteAccountPanel", "settings-delete");
    co_await robot.Tap("DeleteAccountPanel/cancelButton");
    robot.Fail("LinkGamesAccount", Mishap::Refusal);
    co_await look("loginGoogleButton", "demoQuestion", "settings-link-account");
    co_await look("demoQuestion/yesButton", "OtherCareerPanel", "settings-other-career");
    co_await robot.Tap("OtherCareerPanel/cancelButton");

    co_await robot.Tap("SettingsRootPanel/backButton");
    co_await robot.See("MainMenuPanel");
    co_await robot.CheckBooks();

    co_await robot.Tap("settingsButton");
    co_await robot.Tap("soundButton");
    co_await robot.Tap("generalSound/offToggle");
    co_await robot.Restart();
    Judge(game::GetPfSettings().soundSettings->GeneralSound == 0,
          "who ends the game in the settings has still set them");
}

STORY(LooksThroughSettings, "story-hub-settings", "Every tab and pop-up of the settings opens and closes again",
      .profile = "starter");

}  // namespace
}  // namespace stories
