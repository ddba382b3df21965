// Cloud functions for the offices, trucks and drivers of the company.
#pragma once

#include "game/cloudfunctions/Wrapper.h"
#include "records/player/MissionOffers.h"
#include "records/rules/UpgradeLevels.h"

namespace game {

namespace Azure_Company {

/// Fetches the jobs on offer.
WRAPPER(CompanyMissionDataClass);

// Assigning names the office first, taking out the truck.
WRAPPER(CompanyOfficeAssignTruckData, const std::string& officeInstanceId, const std::string& truckInstanceId);
WRAPPER(CompanyOfficeUnAssignTruckData, const std::string& truckInstanceId, const std::string& officeInstanceId);
WRAPPER(CompanyOfficeUpgradeLevelData, const std::string& itemInstanceId);
/// `callback` may be empty; it runs last, and only on success.
WRAPPER(CompanyTruckChangeOfficeData, const std::string& itemInstanceId, const std::string& officeInstanceId,
        const std::string& driverInstanceId, std::function<void()> callback);

void UpgradeCompanyTruck(const std::string& itemInstanceId, UpgradeType part);

template <UpgradeType part>
struct CompanyTruckUpgradeData {
    static void Run(const std::string& itemInstanceId) { UpgradeCompanyTruck(itemInstanceId, part); }
};

using CompanyTruckUpgradeEngineLevelData = CompanyTruckUpgradeData<UpgradeType::Engine>;
using CompanyTruckUpgradeTurboLevelData = CompanyTruckUpgradeData<UpgradeType::Turbo>;
using CompanyTruckUpgradeTireLevelData = CompanyTruckUpgradeData<UpgradeType::Tire>;
using CompanyTruckUpgradeGearboxLevelData = CompanyTruckUpgradeData<UpgradeType::Gearbox>;
using CompanyTruckUpgradeSuspensionLevelData = CompanyTruckUpgradeData<UpgradeType::Suspension>;
using CompanyTruckUpgradeFuelTankLevelData = CompanyTruckUpgradeData<UpgradeType::FuelTank>;

// The first id is the driver's.
WRAPPER(CompanyDriverChangeOfficeData, const std::string& itemInstanceId, const std::string& companyOfficeInstanceId);
/// No truck id takes the truck away.
WRAPPER(CompanyDriverChangeTruckData, const std::string& itemInstanceId, const std::string& companyTruckInstanceId);
WRAPPER(CompanyDriverUpgradeLevelData, const std::string& itemInstanceId);
WRAPPER(CompanyDriverSendJobData, const std::string& itemInstanceId, const Shared<MissionData>& job);
WRAPPER(CompanyDriverClaimRewardData, const std::string& itemInstanceId);
WRAPPER(CompanyDriverFireData, const std::string& itemInstanceId);

}  // namespace Azure_Company

/// Shows the company's drivers, from whatever is open over them.
void BackToDrivers();

}  // namespace game
