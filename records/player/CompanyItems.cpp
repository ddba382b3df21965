#include "records/player/CompanyItems.h"

#include "engine/object/Json.h"
#include "records/player/CustomData.h"

namespace records {

namespace {

void ForEachKey(auto& driver, auto visit) {
    visit("Level", driver.DriverLevel);
    visit("Truck", driver.TruckInstanceId);
    visit("Office", driver.OfficeInstanceId);
    visit("Status", driver.DriverStatus);
    visit("FromCity", driver.MissionFromCity);
    visit("TargetCity", driver.MissionTargetCity);
    visit("Trailer", driver.MissionTrailer);
    visit("StartDate", driver.MissionStartDate);
    visit("EndDate", driver.MissionEndDate);
    visit("Distance", driver.TotalDistance);
}

std::optional<DateTime> ReadDate(const String& json) {
    VantTimeData date;
    if (json.IsNullOrEmpty() || !FromJson(json, date)) return std::nullopt;
    return date.ToDateTime();
}

}  // namespace

InventoryCompanyDriverData::InventoryCompanyDriverData(const CustomDataMap& customData) {
    ForEachKey(*this, [&](std::string_view key, auto& field) { custom::Read(customData, key, field); });
}

std::optional<DateTime> InventoryCompanyDriverData::JobStart() const { return ReadDate(MissionStartDate); }

std::optional<DateTime> InventoryCompanyDriverData::JobEnd() const { return ReadDate(MissionEndDate); }

CustomDataMap InventoryCompanyDriverData::ToCustomData() const {
    CustomDataMap map;
    ForEachKey(*this, [&](std::string_view key, const auto& field) { custom::Write(map, key, field); });
    return map;
}

InventoryCompanyOfficeData::InventoryCompanyOfficeData(const CustomDataMap& customData)
    : OfficeLevel(custom::ReadStrictly(customData, "Level")) {}

CustomDataMap InventoryCompanyOfficeData::ToCustomData() const {
    CustomDataMap map;
    custom::Write(map, "Level", OfficeLevel);
    return map;
}

InventoryCompanyTruckData::InventoryCompanyTruckData(const CustomDataMap& customData) {
    custom::Read(customData, "Office", OfficeInstanceId);
    ReadLevels(customData);
}

CustomDataMap InventoryCompanyTruckData::ToCustomData() const {
    CustomDataMap map;
    custom::Write(map, "Office", OfficeInstanceId);
    WriteLevels(map);
    return map;
}

}  // namespace records
