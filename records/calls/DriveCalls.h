// Requests and replies of the cloud functions of a drive: fuel, food, washing, tows, travel, fines and item uses.
#pragma once

#include "records/Values.h"
#include "records/calls/Envelope.h"
#include "records/player/Profile.h"

namespace records {

struct FuelCheckDataRequest {
    String TruckInstanceId = "";
    float Distance = 0;  // in driven metres since the previous check
    FIELDS(FuelCheckDataRequest, TruckInstanceId, Distance)
};

struct FuelCheckDataResponse : AzureResponse {
    float FuelLiter = 0;  // fuel left in the truck, litres
    FIELDS(FuelCheckDataResponse, ItemInstanceId, inventoryVirtualCurrency, FuelLiter)
};

struct BuyUseFuelDataRequest {
    String FuelItemId = "";
    String ItemInstanceId = "";
    int Liter = 0;  // litres bought
    Shared<records::VantCurrency> VantCurrency = New<records::VantCurrency>();
    FIELDS(BuyUseFuelDataRequest, FuelItemId, ItemInstanceId, Liter, VantCurrency)
};

struct BuyUseFuelDataResponse : AzureResponse {
    float FuelLiter = 0;  // fuel in the truck after filling
    Shared<AchievementStatistics> achievementStatistics = New<AchievementStatistics>();
    FIELDS(BuyUseFuelDataResponse, ItemInstanceId, inventoryVirtualCurrency, FuelLiter, achievementStatistics)
};

struct FuelFullDataRequest {
    String FuelInstanceId = "";  // an owned fuel item being used up
    String TruckInstanceId = "";
    FIELDS(FuelFullDataRequest, FuelInstanceId, TruckInstanceId)
};

struct FuelFullDataResponse : AzureResponse {
    float FuelLiter = 0;  // fuel in the truck after filling
    FIELDS(FuelFullDataResponse, ItemInstanceId, inventoryVirtualCurrency, FuelLiter)
};

struct BuyUseFoodDataRequest {
    String ItemId = "";
    Shared<records::VantCurrency> VantCurrency = New<records::VantCurrency>();
    String ClientSessionTicket = "";  // the player's session ticket of the current log-in
    FIELDS(BuyUseFoodDataRequest, ItemId, VantCurrency, ClientSessionTicket)
};

struct BuyUseFoodDataResponse : AzureResponse {
    float HungerRate = 0;
    FIELDS(BuyUseFoodDataResponse, ItemInstanceId, inventoryVirtualCurrency, HungerRate)
};

struct WashCheckDataRequest {
    String TruckInstanceId = "";
    float Dirt = 0;  // all that is on the truck
    FIELDS(WashCheckDataRequest, TruckInstanceId, Dirt)
};

struct WashCheckDataResponse : AzureResponse {
    float Dirt = 0;
    Shared<AchievementStatistics> achievementStatistics = New<AchievementStatistics>();
    FIELDS(WashCheckDataResponse, ItemInstanceId, inventoryVirtualCurrency, Dirt, achievementStatistics)
};

struct BuyUseWashDataRequest {
    String ClientSessionTicket = "";
    String TruckInstanceId = "";
    FIELDS(BuyUseWashDataRequest, ClientSessionTicket, TruckInstanceId)
};

struct BuyUseWashDataResponse : AzureResponse {
    float Dirt = 0;
    FIELDS(BuyUseWashDataResponse, ItemInstanceId, inventoryVirtualCurrency, Dirt)
};

/// Answered with BuyUseFastTravelResponse.
struct BuyUseTowRequest {
    CityType TargetCityType = CityType::None;
    SerializeVector2Int targetCurrentPart;
    Shared<SpawnPointData> targetSpawnPointData = New<SpawnPointData>();
    CityType FromCityType = CityType::None;
    SerializeVector2Int fromCurrentPart;
    Shared<SpawnPointData> fromSpawnPointData = New<SpawnPointData>();
    String ClientSessionTicket = "";
    FIELDS(BuyUseTowRequest, TargetCityType, targetCurrentPart, targetSpawnPointData, FromCityType, fromCurrentPart,
           fromSpawnPointData, ClientSessionTicket)
};

struct BuyUseMenuTowRequest {
    float Distance = 0;  // of the tow, in shown metres
    Shared<records::SpawnPointData> SpawnPointData = New<records::SpawnPointData>();
    FIELDS(BuyUseMenuTowRequest, Distance, SpawnPointData)
};

struct BuyUseMenuTowResponse : AzureResponse {
    Shared<ProfileGame> profileGame = New<ProfileGame>();  // the game profile after the tow
    FIELDS(BuyUseMenuTowResponse, ItemInstanceId, inventoryVirtualCurrency, profileGame)
};

struct BuyUseFastTravelRequest {
    CityType TargetCityType = CityType::None;
    SerializeVector2Int targetCurrentPart;
    Shared<SpawnPointData> targetSpawnPointData = New<SpawnPointData>();
    String ClientSessionTicket = "";
    FIELDS(BuyUseFastTravelRequest, TargetCityType, targetCurrentPart, targetSpawnPointData, ClientSessionTicket)
};

struct BuyUseFastTravelResponse : AzureResponse {
    Shared<ProfileGame> profileGame = New<ProfileGame>();  // the game profile after the move
    FIELDS(BuyUseFastTravelResponse, ItemInstanceId, inventoryVirtualCurrency, profileGame)
};

struct ViolationCheckDataRequest {
    Shared<ViolationCount> currentViolationCount = New<ViolationCount>();
    Shared<ViolationCount> violationCount = New<ViolationCount>();  // offences added since
    FIELDS(ViolationCheckDataRequest, currentViolationCount, violationCount)
};

struct ViolationCheckDataResponse : AzureResponse {
    Shared<AchievementStatistics> achievementStatistics = New<AchievementStatistics>();
    Shared<ViolationCount> paidFines = New<ViolationCount>();  // the cash taken for the offences of each kind
    FIELDS(ViolationCheckDataResponse, ItemInstanceId, inventoryVirtualCurrency, achievementStatistics, paidFines)
};

struct ModifyItemUsageDataRequest {
    String ItemInstanceId = "";
    int UsageAmount = 0;
    FIELDS(ModifyItemUsageDataRequest, ItemInstanceId, UsageAmount)
};

struct ModifyItemUsageDataResponse : AzureResponse {
    int RemainingUsage = 0;
    FIELDS(ModifyItemUsageDataResponse, ItemInstanceId, inventoryVirtualCurrency, RemainingUsage)
};

}  // namespace records
