// The driving screen, the pause and the screen on foot.
#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "stories/hud/Roadside.h"

namespace stories {
namespace {

Routine First(Robot& robot) {
    co_await ContinueCareer(robot);
    co_await robot.Drive([] { return Truck().speed > 60; });
    co_await robot.Picture("hud");
    co_await robot.Key(Key::Escape);
    co_await robot.See("PausePanel");
    co_await robot.Picture("pause");
    co_await robot.Tap("generalButton");
    co_await robot.See("generalPanel");
    co_await robot.Picture("pause-general");
    co_await robot.Key(Key::Escape);
    co_await robot.Tap("resumeButton");
    co_await robot.See("GamePlayPanel");
    co_await Halt(robot);
    co_await robot.Key(Key::O);
    co_await robot.Key(Key::Digit7);
    co_await robot.Key(Key::C);
    co_await robot.Picture("hud-drawer");
    co_await GetOut(robot);
    co_await robot.Picture("foot");
    co_await robot.Board();
}
STORY(First, "story-hud-controls", "x", .profile = "career");

}  // namespace
}  // namespace stories
