// Events: a completed achievement.
#pragma once

#include "game/core/Registry.h"

namespace records {
enum class AchievementType;
}  // namespace records

namespace game::Vant::Events::Achievement {

EVENT(Completed, AchievementType);

}  // namespace game::Vant::Events::Achievement
