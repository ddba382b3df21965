// Events: zooming the map out.
#pragma once

#include "game/core/Registry.h"

namespace game::Vant::Events::Menu {

EVENT(ZoomOut);

}  // namespace game::Vant::Events::Menu
