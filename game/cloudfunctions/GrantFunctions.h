// Cloud functions that follow a purchase or an ad: each fetches the starting data of the new item.
#pragma once

#include "game/cloudfunctions/Wrapper.h"

namespace game {

namespace Azure_Economy {

WRAPPER(TruckDefaultData, const std::string& itemInstanceId, const std::string& itemId);
WRAPPER(CompanyTruckDefaultData, const std::string& itemInstanceId, const std::string& itemId);
WRAPPER(CompanyOfficeDefaultData, const std::string& itemInstanceId, const std::string& itemId);
WRAPPER(CompanyDriverDefaultData, const std::string& itemInstanceId, const std::string& itemId);
WRAPPER(CompanyDriverMaxData, const std::string& itemInstanceId, const std::string& itemId);
WRAPPER(ProPackDefaultData, const std::string& itemInstanceId, const std::string& itemId);
WRAPPER(RegionTicketDefaultData, const std::string& itemInstanceId, const std::string& itemId);
WRAPPER(ExperiencePointDefaultData, const std::string& itemInstanceId, const std::string& itemId);
WRAPPER(BoostCurrencyDefaultData, const std::string& itemInstanceId, const std::string& itemId);
WRAPPER(BoostResetTalentDefaultData, const std::string& itemInstanceId, const std::string& itemId);
WRAPPER(BoostXPDefaultData, const std::string& itemInstanceId, const std::string& itemId);
WRAPPER(LuckyWheelSpinDefaultData, const std::string& itemInstanceId, const std::string& itemId);

}  // namespace Azure_Economy

}  // namespace game
