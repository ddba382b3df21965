#include "engine/render/effects/Lines.h"
#include "game/map/MapObjects.h"
#include "game/map/NavigationManager.h"
#include "game/map/SceneMap.h"
#include "stories/Story.h"
#include "stories/hub/Hub.h"
#include "stories/map/OnTheMap.h"

namespace stories {
namespace {

using namespace game;

bool ShowsVeils() { return RegionLockParent::Instance && RegionLockParent::Instance->Owner().IsActiveInHierarchy(); }

Routine TapCity(Robot& robot, const char* city) {
    co_await PanMap(PlaceOnMap(city), {0.5f, 0.4f});
    co_await TouchMap(PlaceOnMap(city));
}

Routine FramesOffer(Robot& robot, std::string list, int row) {
    co_await robot.Tap(Concat(list, "/list/#", row));
    co_await AwaitMap(robot);
    const NavigationManager& navigation = *NavigationManager::Instance;
    Judge(navigation.ShowsOffer() && std::ranges::all_of(navigation.lineRenderer->points, IsInMapView),
          Concat("the way from ", navigation.Ends().StartId(), " to ", navigation.Ends().TargetId(), " is seen whole"));
}

Routine LooksAtOffersAndStations(Robot& robot) {
    co_await StandInHub(robot);
    co_await robot.Tap("missionsBtn");
    co_await robot.Tap("QuickMissionBtn");
    for (const int row : {1, 2}) co_await FramesOffer(robot, "QuickMissionPanel", row);
    Judge(!ShowsVeils(), "quick missions know no locked regions");
    co_await robot.Picture("map-quick");
    co_await robot.Key(Key::Escape);
    co_await robot.Tap("CareerBtn");
    co_await FramesOffer(robot, "CareerPanel", 1);
    co_await robot.Picture("map-career");
    co_await robot.Key(Key::Escape);
    co_await robot.See("ModeSelectionPanel");
    co_await robot.Key(Key::Escape);

    co_await robot.Tap("fastTravelBtn");
    co_await AwaitMap(robot);
    const RegionLockParent& locks = *RegionLockParent::Instance;
    Judge(!locks.europeLockArea->IsActiveInHierarchy() && locks.middleEastGetProButton->IsActiveInHierarchy() &&
              locks.northAmericaGetProButton->IsActiveInHierarchy(),
          "the regions without an office are veiled");
    co_await robot.Picture("map-stations");
    co_await TapCity(robot, "Zurich");
    co_await robot.See("FastTravelPanel/freeTravelPopUp");
    co_await TapCity(robot, "Paris");
    co_await robot.See("FastTravelPanel/fastTravelPopUp");
    Judge(robot.AmountOf("fastTravelPopUp/costText") == 500, "an own office is free, and any other city has its price");
}

STORY(LooksAtOffersAndStations, "story-map-menu", "Offers are framed beside their lists, and stations answer to a tap",
      .profile = "company");

}  // namespace
}  // namespace stories
