// Over the edge of a cell, and on from there after the game was ended.
#include "engine/object/Scene.h"
#include "game/garage/GarageController.h"
#include "game/spawn/SpawnManager.h"
#include "game/vehicle/Circumstances.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/vehicle/trailer/TrailerTruck.h"
#include "game/world/MapLoadingManager.h"
#include "game/world/cells/Curtain.h"
#include "game/world/cells/GridSpawnPoints.h"
#include "game/world/traffic/Traffic.h"
#include "stories/hud/Roadside.h"

namespace stories {
namespace {

using namespace game;

constexpr SerializeVector2Int EastOfBern{2, 5};

Vec3 Place() { return Truck().Owner().Position(); }

/// Gives the point where that lane leaves the cell.
Task<Vec3> StandOnTheRoadEast(Robot& robot) {
    constexpr float RunUp = 900;  // m
    const Lanes& lanes = Traffic::Instance->Roads();
    const auto points = lanes.Points();
    const auto last = std::ranges::max_element(points, {}, [](const Lanes::Point& point) {
        return point.followers.empty() && point.name.ends_with("_0") ? point.position.x : -INFINITY;
    });
    int point = int(last - points.begin());
    while (glm::distance(lanes[point].position, last->position) < RunUp) {
        const auto leadsThere = [point](const Lanes::Point& other) {
            return std::ranges::count(other.followers, point) > 0;
        };
        point = int(std::ranges::find_if(points, leadsThere) - points.begin());
    }
    co_await PutRigBefore(robot, lanes[point].position, LookRotation(lanes.Heading(point)), 0);
    co_return last->position;
}

Routine WatchTheCrossing(Robot& robot) {
    constexpr float LongestCurtain = 2.4f;  // seconds
    co_await robot.Await("the curtain", Curtain::IsDrawn, 120);
    const float kmh = Truck().speed;
    const double drawn = Time::Now();
    co_await robot.Await("the next cell", [] { return !Curtain::IsDrawn(); });
    Report("curtain", Time::Now() - drawn, "s");
    Report("speed before", kmh, "km/h");
    Report("speed after", Truck().speed, "km/h");
    Judge(Time::Now() - drawn < LongestCurtain, "the curtain is soon lifted");
    Judge(kmh > 60 && std::abs(Truck().speed - kmh) < 5 && Truck().HasTrailer(),
          "the rig comes out coupled, at its speed");
}

Routine CrossesAnEdge(Robot& robot) {
    co_await ContinueCareer(robot);
    const Vec3 border = co_await StandOnTheRoadEast(robot);
    RoutineHandle driving = StartRoutine(robot.DriveTo(border + Axis::Right * 1000.f));
    co_await WatchTheCrossing(robot);
    driving.Stop();
    co_await robot.Picture("crossing-beyond");
    Judge(MapLoadingManager::Instance->currentPart == EastOfBern && Place().x < -6000, "it drives on in the next cell");

    co_await robot.Settle();
    co_await robot.Restart();
    Judge(PlayerDrive().CurrentPart == EastOfBern && !FindFirst<TrailerTruck>(Among::All),
          "the menu shows the truck alone");
    Judge(FindAll<GarageController>().size() == FindFirst<GridSpawnPoints>()->garagePointReferenceList.size(),
          "each garage stands once");
    co_await ContinueCareer(robot);
    co_await robot.Picture("crossing-continued");
    Judge(MapLoadingManager::Instance->currentPart == EastOfBern && Place().x < -6000 && Truck().HasTrailer(),
          "the mission goes on beyond the edge, coupled");
}
STORY(CrossesAnEdge, "story-world-crossing", "A rig drives into the next cell, and is continued there",
      .profile = "career");

}  // namespace
}  // namespace stories
