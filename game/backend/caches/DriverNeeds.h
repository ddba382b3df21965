// Hunger, sleep and toilet: what belongs to each. In the player's record, 0 is satisfied.
#pragma once

#include "engine/object/Object.h"
#include "game/records/catalogue/ContentWorld.h"
#include "game/records/player/Profile.h"

namespace game {

/// Also the classes of the items that satisfy them.
ENUM(DriverNeed, Hunger, Sleep, Toilet);

struct NeedRow {
    float ProfileGame::* saved;
    float ContentGamePlay::*perMinute, ContentGamePlay::*maximum;  // one without a maximum is off
    Event<int>& warning;                                           // percent left
    Event<>&failure, &violation, &met;
    const char *failReason, *itemReason;  // why the record was saved
};

const NeedRow& RowOf(DriverNeed need);

/// Sets it back, saves that under the given reason, and announces it.
void Satisfy(DriverNeed need, std::string_view reason);

}  // namespace game
