// Events: the error canvas.
#pragma once

#include "game/core/Registry.h"

namespace game::Vant::Events::Error {

EVENT(HideEventCanvas);
EVENT(ShowEventRootPanel);

}  // namespace game::Vant::Events::Error
