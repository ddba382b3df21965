// Hunger, sleep and toilet: where the player's record keeps each, and the rules by which it grows.
#pragma once

#include "engine/object/EnumTable.h"
#include "game/records/catalogue/ContentWorld.h"
#include "game/records/player/Profile.h"

namespace records {

/// Also the classes of the items that satisfy them.
ENUM(DriverNeed, Hunger, Sleep, Toilet);

struct NeedRule {
    float ProfileGame::* saved;                                    // 0 is satisfied
    float ContentGamePlay::*perMinute, ContentGamePlay::*maximum;  // one without a maximum is off
};

inline constexpr EnumTable<DriverNeed, NeedRule> NeedRules({
    {&ProfileGame::HungerRate, &ContentGamePlay::HungerRatePerMinute, &ContentGamePlay::MaksHungerRate},
    {&ProfileGame::SleepRate, &ContentGamePlay::SleepRatePerMinute, &ContentGamePlay::MaksSleepRate},
    {&ProfileGame::ToiletRate, &ContentGamePlay::ToiletRatePerMinute, &ContentGamePlay::MaksToiletRate},
});

}  // namespace records
