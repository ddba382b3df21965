// An online room and its players.
#pragma once

#include "records/catalogue/Places.h"
#include "records/rules/WeatherCondition.h"

namespace records {
struct MissionData;
}

namespace game {

ENUM(PUNPlayerType, None, Local, Remote, Bot);
ENUM(TrafficJam, None, Low, Normal, High);
ENUM(DayNight, None, Day, Night);

struct PUN_PlayerRuntimeData {
    /// The player at this device, as account and profile are now: master, and ready.
    static Shared<PUN_PlayerRuntimeData> LocalPlayer(int index);

    int Index = -1;  // the start slot
    int ActorNumber = 0;
    std::string PlayFabId;
    std::string DisplayName;
    std::string TruckInstanceId;
    std::string CharacterInstanceId;
    bool IsMaster = false;
    PUNPlayerType PunPlayerType = PUNPlayerType::None;
    bool Ready = false;
    FIELDS(PUN_PlayerRuntimeData, Index, ActorNumber, PlayFabId, DisplayName, TruckInstanceId, CharacterInstanceId,
           IsMaster, PunPlayerType, Ready)
};

struct PUN_RoomSettings {
    TrafficJam trafficJam = TrafficJam::None;
    WeatherCondition weatherCondition = WeatherCondition::None;
    DayNight dayNight = DayNight::None;
    std::string Password;  // empty: an open room
};

/// A room as it is listed or joined.
struct PUN_RoomRuntimeData {
    // Each gives the first such player, or null.
    Shared<PUN_PlayerRuntimeData> Player(std::string_view playFabId) const;
    Shared<PUN_PlayerRuntimeData> LocalPlayer() const;
    Shared<PUN_PlayerRuntimeData> Master() const;

    int PlayerCount() const { return int(punPlayerDataList.size()); }
    int ReadyCount() const;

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

/// Its job, as far as the room itself knows it.
Shared<MissionData> MissionOf(const PUN_RoomRuntimeData& room);

/// What the local player has chosen for the room that they create or join.
struct PUN_RoomData {
    std::string RoomName;
    int MaximumPlayerCount = 0;
    std::string SelectedMissionId;
    PUN_RoomSettings punRoomSettings;
};

struct PUN_PlayerData {
    std::string TruckInstanceId;  // chosen for the room
};

namespace PUN_Const {

// What a room would publish to other devices.
inline constexpr std::string_view CUSTOM_AUTH_PFID = "username", CUSTOM_AUTH_TOKEN = "token";
inline constexpr std::string_view ROOM_TRAFFIC_JAM_KEY = "TRAFFIC_JAM",
                                  ROOM_WEATHER_CONDITION_KEY = "WEATHER_CONDITION", ROOM_DAY_NIGHT_KEY = "DAY_NIGHT",
                                  ROOM_PASSWORD_KEY = "PASSWORD", ROOM_FROM_CITY_KEY = "From",
                                  ROOM_TARGET_CITY_KEY = "Target", ROOM_TRAILER_KEY = "Trailer",
                                  ROOM_MISSION_DISTANCE_KEY = "Distance", ROOM_PLAYER_COUNT_KEY = "PlayerCount",
                                  ROOM_READY_KEY = "READY";
inline constexpr std::string_view PLAYER_CHARACTER_ID_KEY = "CHARACTER", PLAYER_TRUCK_ID_KEY = "TRUCK",
                                  PLAYER_PLACE_INDEX_KEY = "PLACE_INDEX", PLAYER_READY_KEY = "READY";
inline constexpr int VIEW_ID_CHARACTER_KEY = 1100, VIEW_ID_TRUCK_KEY = 1200, VIEW_ID_TRAILER_KEY = 1300;

inline constexpr int AI_PLAYER_JOIN_RANDOM_FIRST_WAIT_SEC = 1;  // and up to a second more
inline constexpr int AI_PLAYER_JOIN_RANDOM_MIN_WAIT_SEC = 1;
inline constexpr int AI_PLAYER_JOIN_RANDOM_MAX_WAIT_SEC = 3;  // excluded

}  // namespace PUN_Const

inline constexpr int RoomSizes[] = {2, 4, 8};

}  // namespace game
