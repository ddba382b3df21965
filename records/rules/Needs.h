// The driver's needs: where the player's record keeps each, and the rules by which it grows.
#pragma once

#include "engine/object/EnumTable.h"
#include "records/catalogue/ContentWorld.h"
#include "records/player/Profile.h"

namespace records {

/// Also the classes of the items that satisfy them.
ENUM(DriverNeed, Hunger, Sleep, Toilet);

struct NeedRule {
    float NeedLevels::* level;
    float ContentGamePlay::*perMinute, ContentGamePlay::*maximum;  // one without a maximum is off
};

inline constexpr EnumTable<DriverNeed, NeedRule> NeedRules({
    {&NeedLevels::HungerRate, &ContentGamePlay::HungerRatePerMinute, &ContentGamePlay::MaksHungerRate},
    {&NeedLevels::SleepRate, &ContentGamePlay::SleepRatePerMinute, &ContentGamePlay::MaksSleepRate},
    {&NeedLevels::ToiletRate, &ContentGamePlay::ToiletRatePerMinute, &ContentGamePlay::MaksToiletRate},
});

}  // namespace records
