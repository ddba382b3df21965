// On the road: fuel, food, dirt, tows, fast travel and fines.
#pragma once

#include "records/calls/DriveCalls.h"
#include "server/rules/Call.h"

namespace server {

/// The new poses, each as far as it lies in or just beside its cell; the old one where it doesn't.
Shared<SpawnPointData> SoundPoses(const SpawnPointData& sent, const SpawnPointData& old);

FuelCheckDataResponse CheckFuel(Call& call, const FuelCheckDataRequest& request);
BuyUseFuelDataResponse BuyFuel(Call& call, const BuyUseFuelDataRequest& request);
FuelFullDataResponse UseFuelItem(Call& call, const FuelFullDataRequest& request);
BuyUseFoodDataResponse BuyFood(Call& call, const BuyUseFoodDataRequest& request);
WashCheckDataResponse CheckWash(Call& call, const WashCheckDataRequest& request);
BuyUseWashDataResponse BuyWash(Call& call, const BuyUseWashDataRequest& request);
BuyUseFastTravelResponse BuyTow(Call& call, const BuyUseTowRequest& request);
BuyUseMenuTowResponse BuyMenuTow(Call& call, const BuyUseMenuTowRequest& request);
BuyUseFastTravelResponse BuyFastTravel(Call& call, const BuyUseFastTravelRequest& request);
ViolationCheckDataResponse CheckViolations(Call& call, const ViolationCheckDataRequest& request);

}  // namespace server
