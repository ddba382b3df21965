#include "engine/object/Scene.h"
#include "engine/render/Sky.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/world/EnvironmentManagerGame.h"
#include "game/world/GridLoadManager.h"
#include "game/world/weather/Debris.h"
#include "stories/hud/Roadside.h"
#include "stories/world/AmongCars.h"

namespace stories {
namespace {

using namespace game;

float ShareOfStorm() { return EnvironmentManagerGame::Instance->skyMain->storm.share; }

float HighestDebris() {
    float highest = 0;
    for (const Debris* piece : FindAll<Debris>()) highest = std::max(highest, piece->Owner().Position().y);
    return highest;
}

Routine PassesTheTornado(Robot& robot) {
    co_await SetOffInFreeDrive(robot);
    Judge(ShareOfStorm() == 0, "there is no storm at home");
    Object& prairie = Object::Create("West of the tornado");
    prairie.SetPose({-1600, 104, 2930}, Euler(0, 98, 0));
    co_await GridLoadManager::Instance->JumpTo({4, 1}, &prairie);
    Destroy(prairie);
    co_await JoinLane({-1000, 2860}, 97);
    co_await LookThrough(robot, VantCameraType::TPS);
    const float road = Truck().Owner().Position().y;
    co_await robot.Await("flying boards", [road] { return HighestDebris() > road + 60; }, 4 * Robot::Patience);
    co_await robot.Picture("tornado");
    co_await Cruise(robot, {600, 104, 2630}, [] { return ShareOfStorm() == 1; });
    Judge(ShareOfStorm() == 1, "the sky closes over who drives near it");
}

STORY(PassesTheTornado, "story-world-tornado", "The highway near St. Louis leads past a tornado and its storm",
      .profile = "company");

}  // namespace
}  // namespace stories
