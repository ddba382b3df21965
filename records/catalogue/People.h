// The kinds of characters, and of the company's drivers.
#pragma once

#include "records/Record.h"

namespace records {

ENUM(GenderType, None, Male, Female);
ENUM(CharacterClassType, None, Common, Rare, Epic, Legendary, Exclusive, Heroic, VIP);
ENUM(CharacterBoostType, None, XPBoost, CurrencyBoost, Lucky, EarnCash, EarnDiamond, EarnOnlineCoin, PenaltyCover);
ENUM(CompanyDriverClassType, NONE, C, B, A, S, SP);
ENUM(DriverBonusType, None, ExpBonus, SpeedBonus, CompleteBonus, TruckCoinBonus);
ENUM(DriverStatus, NONE, FREE, ROAD);

}  // namespace records
