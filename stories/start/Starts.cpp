#include "stories/start/Starts.h"
#include "stories/Outage.h"

#include "engine/device/Device.h"
#include "game/backend/caches/PF_Authentication.h"
#include "stories/Story.h"
#include "stories/hub/Hub.h"

namespace stories {

Routine LogInFirstTime(Robot& robot, std::string button) {
    co_await robot.Tap("PrivacyPolicyPanel/agreeButton");
    co_await robot.Tap("AgeLimitPanel/confirmButton");
    co_await robot.Tap("LoginPanel/" + button);
}

namespace {

Routine FirstStart(Robot& robot) {
    co_await RealSeconds(3);
    co_await robot.Picture("splash-road");
    co_await RealSeconds(2.3f);
    co_await robot.Picture("splash");
    co_await robot.See("PrivacyPolicyPanel");
    co_await robot.Picture("privacy");
    co_await robot.Tap("agreeButton");
    co_await robot.See("AgeLimitPanel");
    co_await robot.Picture("age");
    co_await robot.Tap("confirmButton");
    co_await robot.See("LoginPanel");
    co_await robot.Picture("login");
    co_await robot.Tap("loginGuest");
    co_await robot.See("CreateProfilePanel");
    const std::string player = game::GetPfAuthentication().PlayFabId;
    Judge(!player.empty(), "three taps lead a new player from the splash into an account");

    co_await robot.Restart();
    co_await robot.See("CreateProfilePanel");
    Judge(game::GetPfAuthentication().PlayFabId == player, "the next start logs the same player in, and asks nothing");
}

Routine FailedLogIn(Robot& robot) {
    constexpr int TriesInAMinute = 22;
    for (int i = 0; i < TriesInAMinute; ++i) robot.Fail("LoginWithDevice");
    co_await robot.Restart(Robot::Then::GoOn);
    co_await robot.See("MaintenancePanel", 70);
    co_await robot.Picture("maintenance");
    co_await robot.Tap("MaintenancePanel/retryButton");
    co_await robot.See("LoadingPanel");
    co_await robot.Picture("loading", Robot::When::Now);
    co_await robot.ReachMenu();
    co_await robot.CheckBooks();
}

Routine LeavesForGood(Robot& robot) {
    co_await StandInHub(robot);
    co_await robot.Tap("settingsButton");
    co_await robot.Tap("deleteAccountButton");
    robot.Fail("ProfileAccountDeleteFunction", Mishap::LostReply);
    co_await robot.Tap("confirmButton");
    co_await robot.Await("the game's end", [] { return Service<Device>().WantsToQuit(); });

    co_await robot.Restart(Robot::Then::GoOn);
    co_await LogInFirstTime(robot);
    co_await robot.See("CreateProfilePanel");
}

STORY(LeavesForGood, "story-start-farewell", "An account is deleted, though the reply is lost", .profile = "starter");
STORY(FirstStart, "story-start-first", "From the splash to the log-in, and in again by itself");
STORY(FailedLogIn, "story-start-failed", "A log-in fails, and the second try leads into the menu",
      .profile = "starter");

}  // namespace
}  // namespace stories
