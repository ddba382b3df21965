#include "records/Values.h"

#include <algorithm>
#include <cmath>

namespace records {

using namespace std::chrono;

DateTime VantTimeData::ToDateTime() const {
    // The calendar ends with year 9999; stored nonsense must not overflow it.
    const int monthsPassed = (std::clamp(Year, 1, 9999) - 1) * 12 + std::clamp(Month, 1, 120'000) - 1;
    const year_month_day firstOfMonth = year(1) / January / 1 + months(monthsPassed);
    const double hoursPassed = Hour > 0 ? std::min<double>(Hour, 1e8) : 0;
    return sys_days(firstOfMonth) + days(std::max(Day, 1) - 1) + milliseconds(std::llround(hoursPassed * 3'600'000));
}

void VantTimeData::SetDateTime(std::optional<DateTime> time) {
    const DateTime moment = time.value_or(sys_days(year(1) / January / 1));
    const sys_days midnight = floor<days>(moment);
    const year_month_day date(midnight);
    Year = static_cast<int>(date.year());
    Month = static_cast<int>(static_cast<unsigned>(date.month()));
    Day = static_cast<int>(static_cast<unsigned>(date.day()));
    Hour = static_cast<float>(duration<double, hours::period>(moment - midnight).count());
}

Shared<VantTimeData> VantTimeData::From(std::optional<DateTime> time) {
    auto record = New<VantTimeData>();
    record->SetDateTime(time);
    return record;
}

}  // namespace records
