// Events: the game clock.
#pragma once

#include "game/core/Registry.h"

namespace game::Vant::Events::Time {

EVENT(OnSunrise);
EVENT(OnSunset);
EVENT(AutoSaveTime);

// Reserved: nobody raises or hears these.
EVENT(OnMinute);
EVENT(OnHour);
EVENT(OnDay);
EVENT(OnMonth);
EVENT(OnYear);

}  // namespace game::Vant::Events::Time
