// Cloud functions of a drive: the checks of the autosave, roadside purchases, tows and travel, and its end.
#pragma once

#include "game/cloudfunctions/Wrapper.h"
#include "records/player/Profile.h"

namespace game {

namespace Azure_GamePlay {

WRAPPER(FuelCheckData, float distance);
WRAPPER(FuelFullData, const std::string& fuelInstanceId);
WRAPPER(BuyUseFuelData, int liter, const Shared<VantCurrency>& price);
WRAPPER(BuyUseFoodData, const std::string& itemId, const Shared<VantCurrency>& price);
WRAPPER(BuyUseWashData);
WRAPPER(WashCheckData, float dirt);
WRAPPER(BuyUseTowData);
WRAPPER(BuyUseMenuTowData, float distance);
WRAPPER(BuyUseFastTravelData, CityType targetCityType);
/// The counts already reported, and the counts now.
WRAPPER(ViolationCheckData, const Shared<ViolationCount>& currentData, const Shared<ViolationCount>& newData);
WRAPPER(MissionCompletedData, TrailerDeliveryType trailerDeliveryType);
WRAPPER(MissionCancelData, bool isVideo);

}  // namespace Azure_GamePlay

}  // namespace game
