// What the trucking company owns: drivers, offices, trucks and logos.
#pragma once

#include "records/Values.h"
#include "records/catalogue/People.h"
#include "records/catalogue/Places.h"
#include "records/player/OwnedRecord.h"
#include "records/rules/UpgradeLevels.h"

namespace records {

using InventoryCompanyItem = InventoryItem;

struct InventoryCompanyDriverData {
    InventoryCompanyDriverData() = default;
    explicit InventoryCompanyDriverData(const CustomDataMap& customData);

    int DriverLevel = 0;
    String TruckInstanceId = "";
    String OfficeInstanceId = "";
    records::DriverStatus DriverStatus = DriverStatus::NONE;
    CityType MissionFromCity = CityType::None;
    CityType MissionTargetCity = CityType::None;
    String MissionTrailer = "";
    String MissionStartDate = "";  // the JSON text of a VantTimeData, in UTC
    String MissionEndDate = "";    // likewise; empty without a job
    int TotalDistance = 0;
    FIELDS(InventoryCompanyDriverData, DriverLevel, TruckInstanceId, OfficeInstanceId, DriverStatus, MissionFromCity,
           MissionTargetCity, MissionTrailer, MissionStartDate, MissionEndDate, TotalDistance)

    /// Nothing when the date is empty or unreadable.
    std::optional<DateTime> JobStart() const;
    std::optional<DateTime> JobEnd() const;

    CustomDataMap ToCustomData() const;
};

struct InventoryCompanyOfficeData {
    InventoryCompanyOfficeData() = default;
    /// Throws CustomDataError when the level is no whole number.
    explicit InventoryCompanyOfficeData(const CustomDataMap& customData);

    int OfficeLevel = 0;  // also how many drivers, and how many trucks, the office holds
    FIELDS(InventoryCompanyOfficeData, OfficeLevel)

    CustomDataMap ToCustomData() const;
};

struct InventoryCompanyTruckData : UpgradeLevels {
    InventoryCompanyTruckData() = default;
    explicit InventoryCompanyTruckData(const CustomDataMap& customData);

    String OfficeInstanceId;  // null or empty: in no office
    FIELDS(InventoryCompanyTruckData, OfficeInstanceId, EngineLevel, TurboLevel, TireLevel, GearboxLevel,
           SuspensionLevel, FuelTankLevel)

    CustomDataMap ToCustomData() const;
};

struct InventoryCompanyLogoData : NoData {
    InventoryCompanyLogoData() = default;
    explicit InventoryCompanyLogoData(const CustomDataMap&) {}
};

OWNED_RECORD(InventoryCompanyDriver, DriverName, InventoryCompanyDriverData, inventoryCompanyDriverData)
OWNED_RECORD(InventoryCompanyOffice, CompanyOfficeName, InventoryCompanyOfficeData, inventoryCompanyOfficeData)
OWNED_RECORD(InventoryCompanyTruck, CompanyTruckName, InventoryCompanyTruckData, inventoryCompanyTruckData)
OWNED_RECORD(InventoryCompanyLogo, CompanyLogoName, InventoryCompanyLogoData, inventoryCompanyLogoData)

}  // namespace records
