// What is given away: for ads, days, VIP levels and followers.
#pragma once

#include "records/Record.h"

namespace records {

ENUM(AdType, None, WatchToEarn, LuckyWheel, DailyLoginReward, Hunger, Sleep, Toilet, Fuel, Tow, LeaveMission,
     MissionComplete, ProPack);
ENUM(AdState, Passed, Rewarded);
ENUM(DailyLoginPrizeType, None, BoostXP, BoostCurrency, BoostRepairKit, BoostDriverDiscount, Truck);
ENUM(VIPPrizeType, Character, Truck, CompanyLogo, CompanyTruck, CompanyDriver, CompanyOffice, Food);
ENUM(SocialMediaType, None, Facebook, Instagram, Twitter, Discord);

}  // namespace records
