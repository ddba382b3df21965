// Requests and replies of the cloud functions that grant things: boosts, tickets, the wheel, VIP and daily prizes.
#pragma once

#include "records/Values.h"
#include "records/calls/CompanyCalls.h"
#include "records/calls/Envelope.h"
#include "records/calls/TruckCalls.h"
#include "records/player/Inventory.h"
#include "records/player/Profile.h"

namespace records {

using BoostCurrencyDefaultDataRequest = NewItemRequest;
using BoostResetTalentDefaultDataRequest = NewItemRequest;
using ExperiencePointDefaultDataRequest = NewItemRequest;
using RegionTicketRequest = NewItemRequest;
using ProPackDefaultDataRequest = NewItemRequest;
using LuckyWheelSpinRequest = NewItemRequest;

/// A reply has one such part for each kind of prize; a part counts only when its item id is not empty.
struct GrantedTruck {
    String truckName = "";
    String truckItemId = "";
    Shared<TruckDataResponse> truckDataResponse = New<TruckDataResponse>();
    FIELDS(GrantedTruck, truckName, truckItemId, truckDataResponse)
};

using LuckyItemDataTruckResponse = GrantedTruck;
using DailyLoginClaimDataTruckResponse = GrantedTruck;
using VipFillDataTruckResponse = GrantedTruck;

struct GrantedDriver {
    String driverName = "";
    String driverItemId = "";
    Shared<CompanyDriverDataResponse> companyDriverDataResponse = New<CompanyDriverDataResponse>();
    FIELDS(GrantedDriver, driverName, driverItemId, companyDriverDataResponse)
};

using LuckyItemDataCompanyDriverResponse = GrantedDriver;
using VipFillDataCompanyDriverResponse = GrantedDriver;

struct GrantedBoostXP {
    String boostItemId = "";
    String boostItemInstanceId = "";
    String boostDisplayName = "";
    Shared<InventoryBoostXPData> InventoryBoostXpData = New<InventoryBoostXPData>();
    FIELDS(GrantedBoostXP, boostItemId, boostItemInstanceId, boostDisplayName, InventoryBoostXpData)
};

using LuckyItemDataBoostXPResponse = GrantedBoostXP;
using DailyLoginClaimDataBoostXPResponse = GrantedBoostXP;

struct GrantedBoostCurrency {
    String boostItemId = "";
    String boostItemInstanceId = "";
    String boostDisplayName = "";
    Shared<records::InventoryBoostCurrencyData> InventoryBoostCurrencyData = New<records::InventoryBoostCurrencyData>();
    FIELDS(GrantedBoostCurrency, boostItemId, boostItemInstanceId, boostDisplayName, InventoryBoostCurrencyData)
};

using LuckyItemDataBoostCurrencyResponse = GrantedBoostCurrency;
using DailyLoginClaimDataBoostCurrencyResponse = GrantedBoostCurrency;

struct GrantedBoostRepairKit {
    String boostItemId = "";
    String boostItemInstanceId = "";
    String boostDisplayName = "";
    Shared<records::InventoryBoostRepairKitData> InventoryBoostRepairKitData =
        New<records::InventoryBoostRepairKitData>();
    FIELDS(GrantedBoostRepairKit, boostItemId, boostItemInstanceId, boostDisplayName, InventoryBoostRepairKitData)
};

using LuckyItemDataBoostRepairKitResponse = GrantedBoostRepairKit;
using DailyLoginClaimDataBoostRepairKitResponse = GrantedBoostRepairKit;

struct GrantedBoostDriverDiscount {
    String boostItemId = "";
    String boostItemInstanceId = "";
    String boostDisplayName = "";
    Shared<records::InventoryBoostDriverDiscountData> InventoryBoostDriverDiscountData =
        New<records::InventoryBoostDriverDiscountData>();
    FIELDS(GrantedBoostDriverDiscount, boostItemId, boostItemInstanceId, boostDisplayName,
           InventoryBoostDriverDiscountData)
};

using LuckyItemDataBoostDriverDiscountResponse = GrantedBoostDriverDiscount;
using DailyLoginClaimDataBoostDriverDiscountResponse = GrantedBoostDriverDiscount;

struct ProPackDataCompanyOfficeResponse {
    String officeName = "";
    String officeItemId = "";
    Shared<CompanyOfficeDataResponse> companyOfficeDataResponse = New<CompanyOfficeDataResponse>();
    FIELDS(ProPackDataCompanyOfficeResponse, officeName, officeItemId, companyOfficeDataResponse)
};

struct BoostCurrencyDefaultDataResponse : AzureResponse {
    Shared<VantTimeData> ExpirationTime = New<VantTimeData>();  // when the boost runs out (UTC)
    FIELDS(BoostCurrencyDefaultDataResponse, ItemInstanceId, inventoryVirtualCurrency, ExpirationTime)
};

struct BoostResetTalentDefaultDataResponse : AzureResponse {
    Shared<records::ProfileTalent> ProfileTalent = New<records::ProfileTalent>();
    FIELDS(BoostResetTalentDefaultDataResponse, ItemInstanceId, inventoryVirtualCurrency, ProfileTalent)
};

struct ExperiencePointDefaultDataResponse : AzureResponse {
    int Experience = 0;
    FIELDS(ExperiencePointDefaultDataResponse, ItemInstanceId, inventoryVirtualCurrency, Experience)
};

struct RegionTicketResponse : AzureResponse {
    records::RegionType RegionType = RegionType::None;
    FIELDS(RegionTicketResponse, ItemInstanceId, inventoryVirtualCurrency, RegionType)
};

struct ProPackDefaultDataResponse : AzureResponse {
    List<Shared<ProPackDataCompanyOfficeResponse>> proPackDataCompanyOfficeResponseList;
    FIELDS(ProPackDefaultDataResponse, ItemInstanceId, inventoryVirtualCurrency, proPackDataCompanyOfficeResponseList)
};

struct LuckyWheelSpinResponse : AzureResponse {
    int RemainingCount = 0;
    FIELDS(LuckyWheelSpinResponse, ItemInstanceId, inventoryVirtualCurrency, RemainingCount)
};

struct GrantLuckyItemDataRequest {
    String TableId = "";
    FIELDS(GrantLuckyItemDataRequest, TableId)
};

struct GrantLuckyItemDataResponse : AzureResponse {
    String grantItemId = "";
    Shared<records::LuckyItemDataTruckResponse> LuckyItemDataTruckResponse = New<records::LuckyItemDataTruckResponse>();
    Shared<records::LuckyItemDataCompanyDriverResponse> LuckyItemDataCompanyDriverResponse =
        New<records::LuckyItemDataCompanyDriverResponse>();
    Shared<records::LuckyItemDataBoostXPResponse> LuckyItemDataBoostXPResponse =
        New<records::LuckyItemDataBoostXPResponse>();
    Shared<records::LuckyItemDataBoostCurrencyResponse> LuckyItemDataBoostCurrencyResponse =
        New<records::LuckyItemDataBoostCurrencyResponse>();
    Shared<records::LuckyItemDataBoostRepairKitResponse> LuckyItemDataBoostRepairKitResponse =
        New<records::LuckyItemDataBoostRepairKitResponse>();
    Shared<records::LuckyItemDataBoostDriverDiscountResponse> LuckyItemDataBoostDriverDiscountResponse =
        New<records::LuckyItemDataBoostDriverDiscountResponse>();
    FIELDS(GrantLuckyItemDataResponse, ItemInstanceId, inventoryVirtualCurrency, grantItemId,
           LuckyItemDataTruckResponse, LuckyItemDataCompanyDriverResponse, LuckyItemDataBoostXPResponse,
           LuckyItemDataBoostCurrencyResponse, LuckyItemDataBoostRepairKitResponse,
           LuckyItemDataBoostDriverDiscountResponse)
};

struct VipFillDataRequest {
    int IncreaseRate = 0;
    FIELDS(VipFillDataRequest, IncreaseRate)
};

struct VipFillDataResponse : AzureResponse {
    int VipLevel = 0;
    int RechargeableCurrency = 0;  // new amount of the rechargeable VIP currency
    Shared<VipFillDataCompanyDriverResponse> vipFillDataCompanyDriverResponse = New<VipFillDataCompanyDriverResponse>();
    Shared<VipFillDataTruckResponse> vipFillDataTruckResponse = New<VipFillDataTruckResponse>();
    FIELDS(VipFillDataResponse, ItemInstanceId, inventoryVirtualCurrency, VipLevel, RechargeableCurrency,
           vipFillDataCompanyDriverResponse, vipFillDataTruckResponse)
};

struct DailyLoginClaimDataRequest {
    String ItemId = "";
    FIELDS(DailyLoginClaimDataRequest, ItemId)
};

struct DailyLoginClaimDataResponse : AzureResponse {
    String ItemId = "";
    int dailyLoginCount = 0;
    Shared<VantTimeData> lastClaimedTime = New<VantTimeData>();  // time of this claim (UTC)
    Shared<records::DailyLoginClaimDataTruckResponse> DailyLoginClaimDataTruckResponse =
        New<records::DailyLoginClaimDataTruckResponse>();
    Shared<DailyLoginClaimDataBoostXPResponse> DailyLoginClaimDataBoostXpResponse =
        New<DailyLoginClaimDataBoostXPResponse>();
    Shared<records::DailyLoginClaimDataBoostCurrencyResponse> DailyLoginClaimDataBoostCurrencyResponse =
        New<records::DailyLoginClaimDataBoostCurrencyResponse>();
    Shared<records::DailyLoginClaimDataBoostRepairKitResponse> DailyLoginClaimDataBoostRepairKitResponse =
        New<records::DailyLoginClaimDataBoostRepairKitResponse>();
    Shared<records::DailyLoginClaimDataBoostDriverDiscountResponse> DailyLoginClaimDataBoostDriverDiscountResponse =
        New<records::DailyLoginClaimDataBoostDriverDiscountResponse>();
    FIELDS(DailyLoginClaimDataResponse, ItemInstanceId, inventoryVirtualCurrency, ItemId, dailyLoginCount,
           lastClaimedTime, DailyLoginClaimDataTruckResponse, DailyLoginClaimDataBoostXpResponse,
           DailyLoginClaimDataBoostCurrencyResponse, DailyLoginClaimDataBoostRepairKitResponse,
           DailyLoginClaimDataBoostDriverDiscountResponse)
};

/// What a lucky wheel can give, in the order of its segments.
struct EconomyDropTable {
    String TableId = "";
    List<String> ItemIdList;
    String bigRewardItemId = "";
    FIELDS(EconomyDropTable, TableId, ItemIdList, bigRewardItemId)
};

struct LuckyDropTableListDataRequest {
    List<String> TableIdList;
    FIELDS(LuckyDropTableListDataRequest, TableIdList)
};

struct LuckyDropTableListDataResponse : AzureResponse {
    List<Shared<EconomyDropTable>> DropTableList;
    FIELDS(LuckyDropTableListDataResponse, ItemInstanceId, inventoryVirtualCurrency, DropTableList)
};

}  // namespace records
