// An online room and its players.
#pragma once

#include "game/records/Enumerations.h"

namespace game {

ENUM(PUNPlayerType, None, Local, Remote, Bot);
ENUM(TrafficJam, None, Low, Normal, High);
ENUM(DayNight, None, Day, Night);

struct PUN_PlayerRuntimeData {
    int Index = -1;  // the start slot
    int ActorNumber = 0;
    std::string PlayFabId;
    std::string DisplayName;
    std::string TruckInstanceId;
    std::string CharacterInstanceId;
    bool IsMaster = false;
    PUNPlayerType PunPlayerType = PUNPlayerType::None;
    bool Ready = false;
};

struct PUN_RoomSettings {
    TrafficJam trafficJam = TrafficJam::None;
    WeatherCondition weatherCondition = WeatherCondition::None;
    DayNight dayNight = DayNight::None;
    std::string Password;  // empty: an open room
};

/// A room as it is listed or joined.
struct PUN_RoomRuntimeData {
    std::string RoomName;
    int MaximumPlayerCount = 0;
    CityType FromCityType = CityType::None;
    CityType TargetCityType = CityType::None;
    int DistanceMeter = 0;
    int totalPlayerCount = 0;
    std::string TrailerId;
    PUN_RoomSettings punRoomSettings;
    bool Ready = false;                                            // all of its players are
    std::vector<Shared<PUN_PlayerRuntimeData>> punPlayerDataList;  // in order of entry, the local player first
};

/// What the local player has chosen for the room that they create or join.
struct PUN_RoomData {
    std::string RoomName;
    int MaximumPlayerCount = 0;
    std::string SelectedMissionId;
    PUN_RoomSettings punRoomSettings;
};

}  // namespace game
