#include "stories/monkey/WayHome.h"

#include "game/vehicle/Circumstances.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "stories/Sight.h"

namespace stories {
namespace {

constexpr float longestCover = 60, longestWay = 240;  // seconds

bool IsHeld() { return game::PlayerTruck() && game::PlayerTruck()->rigid->IsKinematic(); }

/// The one that has been tried least, the topmost first.
std::string NextWayOut(std::map<std::string, int>& tries) {
    std::string best;
    for (Element* control : ControlsInReach() | std::views::reverse) {
        if (IsRefusing(*control) || ScrolledOutOf(*control)) continue;
        const std::string address = AddressOf(*control);
        if (best.empty() || tries[address] < tries[best]) best = address;
    }
    if (!best.empty()) ++tries[best];
    return best;
}

}  // namespace

bool IsAtHome(const Robot& robot) {
    return robot.CanTap("MainMenuPanel/driveButton") || robot.CanTap("gasBtn") || robot.CanTap("walkStick");
}

Routine GoHome(Robot& robot, std::source_location place) {
    std::map<std::string, int> tries;
    bool wasBackTried = false;
    float covered = 0, onTheWay = 0;
    while (!IsAtHome(robot)) {
        const double before = Time::RealNow();
        const std::string way = wasBackTried ? NextWayOut(tries) : "";
        if (!wasBackTried) {
            co_await robot.Key(Key::Escape);
        } else if (!way.empty()) {
            co_await robot.Poke({way, place});
        }
        wasBackTried = !wasBackTried;
        co_await RealSeconds(1);

        const float passed = float(Time::RealNow() - before);
        onTheWay += passed;
        covered = ControlsInReach().empty() ? covered + passed : 0;
        if (covered > longestCover) throw Miss({"home", place}, "go", "nothing can be touched for a minute");
        if (onTheWay > longestWay) throw Miss({"home", place}, "go", "no way leads there");
    }
    if (robot.CanTap("gasBtn")) co_await robot.Await({"the truck's release", place}, std::not_fn(IsHeld));
}

}  // namespace stories
