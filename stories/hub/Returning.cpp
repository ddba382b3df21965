// The hub of a player who has been here before.
#include "engine/object/Scene.h"
#include "engine/render/Camera.h"
#include "game/backend/PF_Profile.h"
#include "game/cameras/CameraManager.h"
#include "game/menu/MainMenuPanel.h"
#include "game/spawn/SpawnManager.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "stories/Story.h"
#include "stories/hub/Hub.h"

namespace stories {
namespace {

Routine JudgeHub(Robot& robot, std::string after) {
    co_await robot.See("MainMenuPanel");
    co_await RealSeconds(1);
    const game::CameraManager& cameras = *game::CameraManager::Instance;
    Judge(cameras.mainCamera->IsEnabled() && cameras.FadePanel->opacity == 0 && !robot.Shows("blackBackground") &&
              robot.CanTap("settingsButton") && robot.Shows("profileButton") &&
              FindAll<game::MTC_CarControllerV3>().size() == 1,
          Concat("after ", after, " the hub is lit, its bar answers, and one truck stands"));
}

Routine Orbit(Robot& robot) {
    const game::MenuOrbit& orbit = *FindFirst<game::MenuOrbit>();
    co_await robot.Drag("settingsButton", {-400, 300});
    Judge(!orbit.startRotate, "a drag from a button leaves the camera alone");

    Input& input = Service<Input>();
    const Vec2 sky = robot.Find("MainMenuPanel").CentreOnScreen() * Vec2(1, 0.4f);
    bool hasDimmed = false, hasShone = false;
    input.TouchDown(sky);
    for (int step = 0; step < 100; ++step) {
        co_await RealSeconds(0.03f);
        input.TouchMove(sky + Vec2(30, 0) * float(step));
        (robot.Find("fuelCanvasGroup").Owner().Get<UIGroup>()->opacity < 1 ? hasDimmed : hasShone) = true;
    }
    input.TouchUp();
    co_await RealSeconds(4.5f);
    Judge(orbit.startRotate && hasDimmed && hasShone, "a drag on the sky circles the truck; the gauge dims behind it");
    co_await RealSeconds(1);
    Judge(!orbit.startRotate, "five seconds later the camera goes its own way again");
}

Routine Returns(Robot& robot) {
    co_await StandInHub(robot);
    co_await robot.Picture("hub");
    Judge(robot.TextOf("fuelCountText") == "8%", "the gauge shows what is left in the tank");

    co_await robot.Tap("settingsButton");
    co_await robot.See("GeneralSettingsPanel");
    co_await robot.Picture("settings");
    co_await robot.Tap("SettingsRootPanel/backButton");
    co_await JudgeHub(robot, "the settings");
    co_await Orbit(robot);
}

STORY(Returns, "story-hub-returning", "A known player comes straight to the hub, looks round and leaves it in haste",
      .profile = "starter");

}  // namespace
}  // namespace stories
