// Rules of the daily-login calendar. Screens ask here before they send, and the backend before it acts.
#pragma once

#include "records/Values.h"
#include "records/player/Profile.h"

namespace records {

/// For whoever has the calendar's truck already.
inline const VantCurrency InsteadOfOwnedCalendarPrize{CurrencyCode::DM, 300};

/// The day after the last prize brings the first one again, whatever the date.
inline int ClaimedDays(const ProfileDailyLogin& claims, DateTime now, int daysOfCalendar) {
    return claims.DailyLoginCount >= daysOfCalendar && claims.IsPrizeDue(now) ? 0 : claims.DailyLoginCount;
}

}  // namespace records
