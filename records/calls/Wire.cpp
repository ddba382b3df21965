/*
 * Writes a moment as ISO 8601 UTC text with three digits of milliseconds, and reads such text
 * back.
 */
#include "records/calls/Wire.h"

#include <cstdio>

namespace records::wire {

using namespace std::chrono;

std::string UtcTime::ToText() const {
    // Flooring to the day keeps the time of day from being negative, even for moments before 1970.
    const sys_days midnight = floor<days>(DateTime(*this));
    const year_month_day date(midnight);
    const hh_mm_ss time(DateTime(*this) - midnight);
    char text[48];
    std::snprintf(text, sizeof text, "%04d-%02u-%02uT%02d:%02d:%02d.%03dZ", int(date.year()), unsigned(date.month()),
                  unsigned(date.day()), int(time.hours().count()), int(time.minutes().count()),
                  int(time.seconds().count()), int(time.subseconds().count()));
    return text;
}

bool UtcTime::FromText(std::string_view text) {
    const std::string whole(text);
    int y = 0, m = 0, d = 0, hour = 0, minute = 0, second = 0, milli = 0;
    const int read =
        std::sscanf(whole.c_str(), "%4d-%2d-%2dT%2d:%2d:%2d.%3d", &y, &m, &d, &hour, &minute, &second, &milli);
    const year_month_day date = year(y) / m / d;
    // Six fields are enough, so "2026-01-05T08:00:00Z" is read with 0 milliseconds. A date such as
    // 30 February is refused, and the old value then stays.
    if (read < 6 || !text.ends_with('Z') || !date.ok()) return false;
    *this = DateTime(sys_days(date)) + hours(hour) + minutes(minute) + seconds(second) + milliseconds(milli);
    return true;
}

}  // namespace records::wire
