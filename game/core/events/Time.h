// Events: the game clock.
#pragma once

#include "game/core/Registry.h"

namespace game::Vant::Events::Time {

EVENT(OnSunrise);
EVENT(OnSunset);
EVENT(AutoSaveTime);

}  // namespace game::Vant::Events::Time
