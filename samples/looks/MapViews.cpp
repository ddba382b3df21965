// The miniature world as each of the game's maps shows it.
#include "content/minimap/MapValues.h"
#include "engine/assets/Template.h"
#include "engine/navigation/Navigation.h"
#include "game/core/events/UIInitialize.h"
#include "game/map/MapObjects.h"
#include "samples/looks/Looks.h"
#include "samples/routes/MapBoard.h"

namespace samples {
namespace {

using game::MapLayout::RoutePosition;

MapBoard Open(LookStage& stage) {
    stage.sky.Owner().SetActive(false);
    return {stage.root, stage.camera};
}

Vec3 Above(const char* place, float height, const char* list = "truckSpawnPointList") {
    return RoutePosition(MapBoard::OnRouteMesh(place, list)) + Axis::Up * height;
}

std::vector<Vec3> ShowJob(LookStage& stage, MapBoard& board, const char* from, const char* to) {
    stage.Put(content::world::RouteGroundKey);
    const NavPath path = Service<Navigation>().FindPath(MapBoard::OnRouteMesh(from, "truckSpawnPointList"),
                                                        MapBoard::OnRouteMesh(to, "trailerDropPointList"));
    board.ShowRoute(path.corners);
    return path.corners;
}

// Of a drive from Bern to Zurich, with the player at the corner that is nearest to Bern's filling station.
ViewBuilder Driving(float height, bool headingUp) {
    return [=](LookStage& stage) -> Routine {
        MapBoard board = Open(stage);
        board.world.InstantiateMapObjects();
        const std::vector<Vec3> route = ShowJob(stage, board, "Bern", "Zurich");
        const Vec3 pumps = MapBoard::OnRouteMesh("Bern", "fuelSpawnPointList");
        const auto here = std::ranges::min_element(route.begin(), route.end() - 1, {},
                                                   [pumps](Vec3 corner) { return glm::distance(corner, pumps); });
        const float heading = EulerAngles(LookRotation(here[1] - here[0])).y;
        board.world.DressForMinimap(headingUp);
        board.world.PutPlayer(RoutePosition(*here), heading);
        board.LookFrom(RoutePosition(*here) + Axis::Up * height, headingUp ? heading : 0);
        co_return;
    };
}
LOOK_VIEW("minimap-hud", Driving(content::minimap::panel::minimapCameraPosY, true));
LOOK_VIEW("minimap-town", Driving(8, false));
LOOK_VIEW("minimap-district", Driving(40, false));

Routine FullMap(LookStage& stage) {
    MapBoard board = Open(stage);
    board.world.InstantiateMapObjects();
    Object& locks = board.world.Locks().Owner();
    locks.Find("EuropeLock")->SetActive(false);
    locks.FindBelow("middleEastGetProButton")->SetActive(false);
    locks.FindBelow("middleEastOpenOfficeButton")->SetActive(true);
    board.world.PutPlayer(Above("Berlin", 0), 0);
    board.LookFrom(Above("Milano", 250));
    co_return;
}
LOOK_VIEW("map-whole", FullMap);

Routine FirstGarage(LookStage& stage) {
    MapBoard board = Open(stage);
    board.world.InstantiateHomeCities();
    board.LookFrom(Above("Milano", 85) - Axis::Right * 27.f);
    co_await Frames(2);
    game::Vant::Events::UIInitialize::SelectFirstGarage.Raise(game::CityType::Milano);
}
LOOK_VIEW("map-first-garage", FirstGarage);

Routine FastTravel(LookStage& stage) {
    MapBoard board = Open(stage);
    using enum game::MapWorld::Station;
    board.world.InstantiateMapObjects();
    board.world.EnableDisableMapIcons(false);
    board.world.InstantiateStations([](game::CityType city) { return city == game::CityType::Bern ? Office : Paid; });
    board.world.PutPlayer(Above("Milano", 0), 0);
    board.LookFrom(Above("Milano", 90));
    co_return;
}
LOOK_VIEW("minimap-region", FastTravel);

// A job is framed from three times the distance between its ends.
Routine LongJob(LookStage& stage) {
    MapBoard board = Open(stage);
    board.world.InstantiateMapObjects();
    const std::vector<Vec3> route = ShowJob(stage, board, "Paris", "Istanbul");
    const Vec3 start = RoutePosition(route.front()), goal = RoutePosition(route.back());
    board.LookFrom((start + goal) / 2.f + Axis::Up * 3.f * glm::distance(start, goal));
    co_return;
}
LOOK_VIEW("minimap-world", LongJob);

}  // namespace
}  // namespace samples
