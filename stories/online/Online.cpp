#include "stories/online/Online.h"

#include <bit>

#include "game/backend/caches/PF_Profile.h"
#include "game/online/bots/AIController.h"
#include "game/room/PhotonManager.h"
#include "game/vehicle/Rig.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/world/GridLoadManager.h"
#include "game/world/MapLoadingManager.h"
#include "stories/hub/Hub.h"
#include "stories/missions/Missions.h"

namespace stories {

using namespace game;

Routine OpenCreateRoom(Robot& robot) {
    co_await robot.Tap("onlineButton");
    co_await robot.Tap("createRouteButton");
    co_await robot.See("CreateRoutePanel");
}

Routine CreateRoomFor(Robot& robot, int players) {
    constexpr float FillingSeconds = 45;
    co_await robot.Tap("maximumPlayerCountDropdown");
    co_await robot.Tap(Concat("listBox/list/#", std::countr_zero(unsigned(players)) - 1));
    co_await robot.Tap("createRoomButton");
    co_await robot.Await("all are ready", [&] { return robot.CanTap("startRouteButton"); }, FillingSeconds);
}

Routine JoinRoomFor(Robot& robot, int players) {
    co_await robot.See("BasePanel");
    for (int row = 0;; ++row) {
        const std::string room = Concat("roomList/rows/#", row);
        co_await robot.Tap(room);
        if (robot.AmountOf(room + "/playersCountText") == players - 1) break;
    }
    co_await robot.Tap("joinButton");
    co_await robot.See("ReadyPanel");
}

void MoveFirstOffer(CityType from, CityType target) {
    MissionData& offer = *GetPfProfile().profileCareerMission->careerMissionList.front();
    offer.FromCity = from;
    offer.TargetCity = target;
}

Routine SetOut(Robot& robot, CityType from, CityType target, int players) {
    co_await StandInHub(robot);
    MoveFirstOffer(from, target);
    co_await OpenCreateRoom(robot);
    co_await CreateRoomFor(robot, players);
    co_await robot.Tap("startRouteButton");
    co_await AwaitDrive(robot);
    co_await GetIn(robot);
}

Routine Hasten(Robot& robot, const AIController& bot, std::function<bool()> isThere) {
    constexpr float Step = 3, Patience = 120;  // m, seconds
    const Object& truck = bot.Owner();
    const auto arrivesByAStep = [&] {
        const std::vector<Vec3> way = bot.WayAhead();
        const auto next = std::find_if(way.begin() + 1, way.end(),
                                       [&](Vec3 point) { return !InSphere(point, truck.Position(), Step); });
        const Vec3 place = next == way.end() ? truck.PointToWorld({0, 0, Step}) : *next;
        PutRig(*truck.Get<MTC_CarControllerV3>(), Here({place, LookRotation(place - truck.Position())}));
        return isThere();
    };
    co_await robot.Await("a bot is hastened on its way", arrivesByAStep, Patience);
}

Routine JumpBack(Vec3 place, Quat heading) {
    Object& point = Object::Create("Where the rig is put");
    point.SetPose(place, heading);
    co_await GridLoadManager::Instance->JumpTo(*MapLoadingManager::Instance->CellOf(CurrentRoom().FromCityType),
                                               &point);
    Destroy(&point);
}

}  // namespace stories
