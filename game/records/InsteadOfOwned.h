// What is paid in place of a prize that the player has already.
#pragma once

#include "game/records/Values.h"

namespace records {

inline const VantCurrency InsteadOfOwnedCalendarPrize{CurrencyCode::DM, 300};

}  // namespace records
