// Requests and replies of the cloud functions for the company's drivers, offices and trucks.
#pragma once

#include "records/calls/Envelope.h"
#include "records/calls/MissionCalls.h"
#include "records/player/CompanyItems.h"

namespace records {

using CompanyDriverDataDefaultRequest = NewItemRequest;
using CompanyDriverDataMaxRequest = NewItemRequest;
using CompanyOfficeDataDefaultRequest = NewItemRequest;
using CompanyTruckDataDefaultRequest = NewItemRequest;

using CompanyDriverFireDataRequest = OwnedItemRequest;
using CompanyDriverUpgradeLevelDataRequest = OwnedItemRequest;
using CompanyDriverClaimRewardDataRequest = OwnedItemRequest;
using CompanyOfficeUpgradeLevelDataRequest = OwnedItemRequest;
using CompanyTruckUpgradeEngineLevelDataRequest = OwnedItemRequest;
using CompanyTruckUpgradeTurboLevelDataRequest = OwnedItemRequest;
using CompanyTruckUpgradeTireLevelDataRequest = OwnedItemRequest;
using CompanyTruckUpgradeGearboxLevelDataRequest = OwnedItemRequest;
using CompanyTruckUpgradeSuspensionLevelDataRequest = OwnedItemRequest;
using CompanyTruckUpgradeFuelTankLevelDataRequest = OwnedItemRequest;

struct CompanyDriverChangeOfficeDataRequest {
    String ItemInstanceId = "";
    String CompanyOfficeInstanceId = "";
    FIELDS(CompanyDriverChangeOfficeDataRequest, ItemInstanceId, CompanyOfficeInstanceId)
};

struct CompanyDriverChangeTruckDataRequest {
    String ItemInstanceId = "";
    String CompanyTruckInstanceId = "";
    FIELDS(CompanyDriverChangeTruckDataRequest, ItemInstanceId, CompanyTruckInstanceId)
};

struct CompanyDriverSendJobDataRequest {
    String ItemInstanceId = "";
    String TrailerItemId = "";
    CityType FromCity = CityType::None;
    CityType TargetCity = CityType::None;
    FIELDS(CompanyDriverSendJobDataRequest, ItemInstanceId, TrailerItemId, FromCity, TargetCity)
};

struct CompanyDriverDataResponse : AzureResponse {
    Shared<InventoryCompanyDriverData> inventoryCompanyDriverData = New<InventoryCompanyDriverData>();
    FIELDS(CompanyDriverDataResponse, ItemInstanceId, inventoryVirtualCurrency, inventoryCompanyDriverData)
};

struct CompanyDriverClaimRewardDataResponse : AzureResponse {
    Shared<MissionCompletedDataResponse> missionCompletedDataResponse = New<MissionCompletedDataResponse>();
    Shared<InventoryCompanyDriverData> inventoryCompanyDriverData = New<InventoryCompanyDriverData>();
    FIELDS(CompanyDriverClaimRewardDataResponse, ItemInstanceId, inventoryVirtualCurrency, missionCompletedDataResponse,
           inventoryCompanyDriverData)
};

struct CompanyOfficeDataResponse : AzureResponse {
    Shared<InventoryCompanyOfficeData> inventoryCompanyOfficeData = New<InventoryCompanyOfficeData>();
    FIELDS(CompanyOfficeDataResponse, ItemInstanceId, inventoryVirtualCurrency, inventoryCompanyOfficeData)
};

/// Puts a truck into an office, or takes it out.
struct CompanyOfficeAssignTruckDataRequest {
    String OfficeInstanceId = "";
    String TruckInstanceId = "";
    FIELDS(CompanyOfficeAssignTruckDataRequest, OfficeInstanceId, TruckInstanceId)
};

struct CompanyOfficeAssignTruckDataResponse {
    String TruckInstanceId = "";
    String OfficeInstanceId = "";
    FIELDS(CompanyOfficeAssignTruckDataResponse, TruckInstanceId, OfficeInstanceId)
};

struct CompanyTruckDataResponse : AzureResponse {
    Shared<InventoryCompanyTruckData> inventoryCompanyTruckData = New<InventoryCompanyTruckData>();
    FIELDS(CompanyTruckDataResponse, ItemInstanceId, inventoryVirtualCurrency, inventoryCompanyTruckData)
};

struct CompanyTrucksChangeOfficeDataRequest {
    String ItemInstanceId = "";
    String OfficeInstanceId = "";
    String DriverInstanceId = "";
    FIELDS(CompanyTrucksChangeOfficeDataRequest, ItemInstanceId, OfficeInstanceId, DriverInstanceId)
};

struct CompanyTruckChangeOfficeDataResponse : AzureResponse {
    String DriverInstanceId = "";  // the driver that goes with the truck
    Shared<InventoryCompanyTruckData> inventoryCompanyTruckData = New<InventoryCompanyTruckData>();
    FIELDS(CompanyTruckChangeOfficeDataResponse, ItemInstanceId, inventoryVirtualCurrency, DriverInstanceId,
           inventoryCompanyTruckData)
};

}  // namespace records
