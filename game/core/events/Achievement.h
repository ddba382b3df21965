// Events: a completed achievement.
#pragma once

#include "game/core/Registry.h"
#include "records/Enumerations.h"

namespace game::Vant::Events::Achievement {

EVENT(Completed, AchievementType);

}  // namespace game::Vant::Events::Achievement
