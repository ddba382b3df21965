// Leaderboard rows, the bots of online rooms and the look of other players' trucks.
#pragma once

#include "records/player/InventoryParts.h"

namespace records {

struct PF_LeaderboardData {
    String PlayFabId = "";
    String DisplayName = "";
    int Position = -1;
    int StatValue = 0;
    FIELDS(PF_LeaderboardData, PlayFabId, DisplayName, Position, StatValue)
};

struct RandomPlayer {
    String PlayFabId = "";
    String DisplayName = "";
    FIELDS(RandomPlayer, PlayFabId, DisplayName)
};

struct RandomPlayerAIRequest {
    int FirstIndex = -1;  // index given to the first bot, from the caller
    int ActorNumber = 0;  // room actor number given by the caller
    List<Shared<RandomPlayer>> randomPlayerList;
    FIELDS(RandomPlayerAIRequest, FirstIndex, ActorNumber, randomPlayerList)
};

struct PlayerOnlineInstance {
    int Index = 0;  // the bot's index in the room
    int ActorNumber = 0;
    String PlayFabId;  // account id of the player it stands for
    String DisplayName;
    String TruckInstanceId;      // its truck instance
    String CharacterInstanceId;  // its character instance
    FIELDS(PlayerOnlineInstance, Index, ActorNumber, PlayFabId, DisplayName, TruckInstanceId, CharacterInstanceId)
};

struct RandomPlayerAIResponse {
    List<Shared<PlayerOnlineInstance>> playerOnlineInstanceList;
    FIELDS(RandomPlayerAIResponse, playerOnlineInstanceList)
};

struct PlayerTruckRimData {
    String ItemId;
    String ColorHexCode;
    FIELDS(PlayerTruckRimData, ItemId, ColorHexCode)
};

struct PlayerTruckBarBullData {
    String ItemId = "";
    Shared<InventoryBarBullData> inventoryBarBullData = New<InventoryBarBullData>();
    FIELDS(PlayerTruckBarBullData, ItemId, inventoryBarBullData)
};

struct PlayerTruckBarHighData {
    String ItemId = "";
    Shared<InventoryBarHighData> inventoryBarHighData = New<InventoryBarHighData>();
    FIELDS(PlayerTruckBarHighData, ItemId, inventoryBarHighData)
};

struct PlayerTruckBarLowData {
    String ItemId = "";
    Shared<InventoryBarLowData> inventoryBarLowData = New<InventoryBarLowData>();
    FIELDS(PlayerTruckBarLowData, ItemId, inventoryBarLowData)
};

struct PlayerTruckBarMultiData {
    String ItemId = "";
    Shared<InventoryBarMultiData> inventoryBarMultiData = New<InventoryBarMultiData>();
    FIELDS(PlayerTruckBarMultiData, ItemId, inventoryBarMultiData)
};

struct PlayerTruckBarVisorData {
    String ItemId = "";
    Shared<InventoryBarVisorData> inventoryBarVisorData = New<InventoryBarVisorData>();
    FIELDS(PlayerTruckBarVisorData, ItemId, inventoryBarVisorData)
};

struct PlayerTruckBodyKitData {
    String ItemId = "";
    Shared<InventoryBodyKitData> inventoryBodyKitData = New<InventoryBodyKitData>();
    FIELDS(PlayerTruckBodyKitData, ItemId, inventoryBodyKitData)
};

/// Empty on purpose: other players' windows are not tinted.
struct PlayerTruckWindowTintData {
    FIELDS(PlayerTruckWindowTintData)
};

struct MultiplayerTruck {
    String ItemId = "";
    String PaintItemId = "";
    Shared<PlayerTruckRimData> rimFrontLine = New<PlayerTruckRimData>();
    Shared<PlayerTruckRimData> rimFrontCover = New<PlayerTruckRimData>();
    Shared<PlayerTruckRimData> rimFrontHub = New<PlayerTruckRimData>();
    Shared<PlayerTruckRimData> rimFrontNut = New<PlayerTruckRimData>();
    Shared<PlayerTruckRimData> rimBackLine = New<PlayerTruckRimData>();
    Shared<PlayerTruckRimData> rimBackCover = New<PlayerTruckRimData>();
    Shared<PlayerTruckRimData> rimBackHub = New<PlayerTruckRimData>();
    Shared<PlayerTruckRimData> rimBackNut = New<PlayerTruckRimData>();
    String AccessoryConsoleItemId = "";
    String AccessoryWindowItemId = "";
    Shared<PlayerTruckBarBullData> barBull = New<PlayerTruckBarBullData>();
    Shared<PlayerTruckBarHighData> barHigh = New<PlayerTruckBarHighData>();
    Shared<PlayerTruckBarLowData> barLow = New<PlayerTruckBarLowData>();
    Shared<PlayerTruckBarMultiData> barMulti = New<PlayerTruckBarMultiData>();
    Shared<PlayerTruckBarVisorData> barVisor = New<PlayerTruckBarVisorData>();
    Shared<PlayerTruckWindowTintData> windowTint = New<PlayerTruckWindowTintData>();
    Shared<PlayerTruckBodyKitData> bodyKit = New<PlayerTruckBodyKitData>();
    String HornItemId = "";
    FIELDS(MultiplayerTruck, ItemId, PaintItemId, rimFrontLine, rimFrontCover, rimFrontHub, rimFrontNut, rimBackLine,
           rimBackCover, rimBackHub, rimBackNut, AccessoryConsoleItemId, AccessoryWindowItemId, barBull, barHigh,
           barLow, barMulti, barVisor, windowTint, bodyKit, HornItemId)
};

struct MultiplayerCharacter {
    String CharacterItemId = "";
    FIELDS(MultiplayerCharacter, CharacterItemId)
};

struct MultiplayerTruckCharacterRequest {
    String PlayFabId = "";            // the player whose truck is wanted
    String TruckInstanceId = "";      // that player's truck instance
    String CharacterInstanceId = "";  // that player's character instance
    FIELDS(MultiplayerTruckCharacterRequest, PlayFabId, TruckInstanceId, CharacterInstanceId)
};

struct MultiplayerTruckCharacterResponse {
    String PlayFabId = "";
    Shared<MultiplayerCharacter> multiplayerCharacter = New<MultiplayerCharacter>();
    Shared<MultiplayerTruck> multiplayerTruck = New<MultiplayerTruck>();
    FIELDS(MultiplayerTruckCharacterResponse, PlayFabId, multiplayerCharacter, multiplayerTruck)
};

}  // namespace records
