// The kinds of missions, what they lead from and to, and how their trailers are parked.
#pragma once

#include "records/Record.h"

namespace records {

ENUM(MissionType, None, FreeDrive, QuickMission, CareerMission, OnlineMission, CompanyMission, SpecialMission);
ENUM(FromTargetType, None, FreeDrive, CityToCity, CityToVillage, VillageToCity, Special);
ENUM(TrailerDeliveryType, None, Fast, Close, Full);

}  // namespace records
