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

Routine Hasten(const AIController& bot, std::function<bool()> isThere) {
    while (!isThere()) {
        const std::vector<Vec3> way = bot.WayAhead();
        if (way.size() > 2)
            PutRig(*bot.Owner().Get<MTC_CarControllerV3>(), Here({way[1], LookRotation(way[2] - way[1])}));
        co_await NextFrame();
    }
}

Routine JumpBack(Vec3 place, Quat heading) {
    Object& point = Object::Create("Where the rig is put");
    point.SetPose(place, heading);
    co_await GridLoadManager::Instance->JumpTo(*MapLoadingManager::Instance->CellOf(CurrentRoom().FromCityType),
                                               &point);
    Destroy(&point);
}

}  // namespace stories
