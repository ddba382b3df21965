// Events: the splash animation.
#pragma once

#include "game/core/Registry.h"

namespace game::Vant::Events::Splash {

EVENT(StartSplashAnimation);
EVENT(SplashAnimationCompleted);

}  // namespace game::Vant::Events::Splash
