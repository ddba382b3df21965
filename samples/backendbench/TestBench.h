// Operations that a developer fires by name, with the settings that they read.
#pragma once

#include <functional>
#include <map>

#include "records/player/Profile.h"

namespace samples {

using namespace game;

using Operations = std::map<std::string, std::function<void()>, std::less<>>;

/// Tries a cloud function without playing up to it.
struct Azure_Test {
    Operations Offer();

    std::string companyDriverInstanceId, companyDriverOfficeInstanceId, companyDriverTruckInstanceId;
    std::string companyOfficeInstanceId, companyOfficeTruckInstanceId;
    std::string companyTruckInstanceId, companyTruckOfficeInstanceId, companyTruckDriverInstanceId;
    Shared<ViolationCount> currentViolationCountData = New<ViolationCount>();
    Shared<ViolationCount> newViolationCountData = New<ViolationCount>();
    CityType fastTravelCityType = CityType::None;
    FIELDS(Azure_Test, companyDriverInstanceId, companyDriverOfficeInstanceId, companyDriverTruckInstanceId,
           companyOfficeInstanceId, companyOfficeTruckInstanceId, companyTruckInstanceId, companyTruckOfficeInstanceId,
           companyTruckDriverInstanceId, currentViolationCountData, newViolationCountData, fastTravelCityType)
};

/// Drives ads, purchases, missions, friends and the level formula as the screens would.
struct PF_Test {
    Operations Offer();
    /// Uses up `texp`. Unlike the game's own rule it counts a band's last level out.
    void ExpLevelTest();
    /// The cost of the first banded level from this one on; beyond the bands, that of the last.
    static int GetCurrentLevelMaxExperience(int level);
    void ChangeCurrentCityTest() const;

    int watchToEarnAdDataTestIndex = 0;
    std::string playFabId;
    int texp = 1500;
    int level = 0;
    CityType currentCity = CityType::None;
    FIELDS(PF_Test, watchToEarnAdDataTestIndex, playFabId, texp, level, currentCity)
};

}  // namespace samples
