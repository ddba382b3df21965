#include "game/backend/caches/PF_Profile.h"
#include "game/cloudfunctions/PF_Azure.h"
#include "samples/backendbench/TestBench.h"

namespace samples {

Operations Azure_Test::Offer() {
    using Calls = PF_Azure;
    const auto sendJob = [this] {
        const auto& offers = GetPfProfile().profileCareerMission->careerMissionList;
        if (offers.empty()) return LOG_ERROR("There is no career mission to send a driver on.");
        Calls::CompanyDriverSendJob(companyDriverInstanceId, offers.front());
    };
    return {
        {"CompanyMissionDataTest", Calls::CompanyMissionData},
        {"CompanyDriverChangeOfficeTest",
         [this] { Calls::CompanyDriverChangeOffice(companyDriverInstanceId, companyDriverOfficeInstanceId); }},
        {"CompanyDriverChangeTruckTest",
         [this] { Calls::CompanyDriverChangeTruck(companyDriverInstanceId, companyDriverTruckInstanceId); }},
        {"CompanyDriverFireTest", [this] { Calls::CompanyDriverFire(companyDriverInstanceId); }},
        {"CompanyDriverSendJobTest", sendJob},
        {"CompanyDriverUpgradeLevelTest", [this] { Calls::CompanyDriverUpgradeLevel(companyDriverInstanceId); }},
        {"CompanyOfficeAssignTruckTest",
         [this] { Calls::CompanyOfficeAssignTruck(companyOfficeInstanceId, companyOfficeTruckInstanceId); }},
        {"CompanyOfficeUnAssignTruckTest",
         [this] { Calls::CompanyOfficeUnAssignTruck(companyOfficeTruckInstanceId, companyOfficeInstanceId); }},
        {"CompanyOfficesUpgradeOfficeTest", [this] { Calls::CompanyOfficesUpgradeOffice(companyOfficeInstanceId); }},
        {"CompanyTrucksChangeOfficeTest",
         [this] {
             Calls::CompanyTrucksChangeOffice(companyTruckInstanceId, companyTruckOfficeInstanceId,
                                              companyTruckDriverInstanceId, {});
         }},
        {"CompanyTruckUpgradeEngineLevelTest", [this] { Calls::CompanyTrucksEngineUpgrade(companyTruckInstanceId); }},
        {"CompanyTruckUpgradeTurboLevelTest", [this] { Calls::CompanyTrucksTurboUpgrade(companyTruckInstanceId); }},
        {"CompanyTruckUpgradeTireLevelTest", [this] { Calls::CompanyTrucksTireUpgrade(companyTruckInstanceId); }},
        {"CompanyTruckUpgradeGearboxLevelTest", [this] { Calls::CompanyTrucksGearboxUpgrade(companyTruckInstanceId); }},
        {"CompanyTruckUpgradeSuspensionLevelTest",
         [this] { Calls::CompanyTrucksSuspensionUpgrade(companyTruckInstanceId); }},
        {"ViolationCheckTest", [this] { Calls::ViolationCheck(currentViolationCountData, newViolationCountData); }},
        {"BuyUseFastTravelTest", [this] { Calls::BuyUseFastTravel(fastTravelCityType); }},
        {"BuyUseTowTest", Calls::BuyUseTow},
        {"BuyUseWashTest", Calls::BuyUseWash},
    };
}

}  // namespace samples
