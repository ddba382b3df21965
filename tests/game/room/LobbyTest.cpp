#include <gmock/gmock.h>

#include "engine/object/Engine.h"
#include "game/core/events/Photon.h"
#include "game/core/events/PlayFab.h"
#include "game/core/events/UIMenu.h"
#include "game/room/PUN_Event.h"
#include "game/room/PhotonManager.h"
#include "records/player/MissionOffers.h"

namespace game {
namespace {

using namespace Vant::Events;
using testing::ElementsAre;

class Rooms : public testing::Test {
protected:
    Rooms() {
        manager = Object::Create("PhotonManager").Add<PhotonManager>();
        CurrentRoom().punPlayerDataList = {New<PUN_PlayerRuntimeData>(PUN_PlayerRuntimeData{
            .PlayFabId = "me", .IsMaster = true, .PunPlayerType = PUNPlayerType::Local, .Ready = true})};
    }

    void Join(int size) {
        const auto listed = New<PUN_RoomRuntimeData>(PUN_RoomRuntimeData{
            .RoomName = "Room-7", .MaximumPlayerCount = size, .punRoomSettings = {.dayNight = DayNight::Day}});
        UIMenu::JoinRoom.Raise(listed, New<MissionData>(MissionData{.MissionId = "job", .FromCity = CityType::Bern}));
    }
    void Arrive(std::vector<std::string> ids) {
        RoomPlayers bots;
        for (const std::string& id : ids)
            bots.push_back(
                New<PUN_PlayerRuntimeData>(PUN_PlayerRuntimeData{.PlayFabId = id, .IsMaster = true, .Ready = true}));
        PlayFab::OnRandomPlayerAI.Raise(bots);
    }
    std::vector<std::string> Seats() const {
        std::vector<std::string> seats;
        for (const auto& player : CurrentRoom().punPlayerDataList)
            seats.push_back(Concat(player->PlayFabId, player->Index));
        return seats;
    }

    Engine engine;
    Ref<PhotonManager> manager;
};

TEST_F(Rooms, EachBotComesInOnceAndOnlyWhileThereIsASeat) {
    Arrive({"early"});
    Join(4);
    EXPECT_EQ(CurrentRoom().RoomName, "Room-7");
    EXPECT_EQ(Lobby().punRoomData->punRoomSettings.dayNight, DayNight::Day);
    Arrive({"a", "a", "A"});
    EXPECT_EQ(CurrentRoom().ReadyCount(), 1);
    EXPECT_EQ(CurrentRoom().punPlayerDataList.back()->IsMaster, false);

    UIMenu::StartRoute.Raise();
    Arrive({"late"});
    EXPECT_THAT(Seats(), ElementsAre("me1", "a2", "A3"));
    EXPECT_EQ(CurrentRoom().Player("a")->PunPlayerType, PUNPlayerType::Bot);
    EXPECT_FALSE(CurrentRoom().Ready);
}

TEST_F(Rooms, TheNoticesOfALeavingMasterAndOfLeavingBotsChangeTheSeats) {
    Join(4);
    Arrive({"a", "b", "c", "surplus"});
    UIMenu::StartRoute.Raise();
    manager->punEvent->RaiseMasterLeftRoomOnGame();
    EXPECT_THAT(Seats(), ElementsAre("me1", "a5", "b6", "c7"));
    manager->punEvent->RaiseRandomPlayerAIRemoveRemote({New<PlayerOnlineInstance>(0, 0, "b")});
    manager->punEvent->OnEvent(6, "");
    EXPECT_THAT(Seats(), ElementsAre("me1", "a5", "c7"));
}

}  // namespace
}  // namespace game
