// Events: the error canvas.
#pragma once

#include "game/core/Registry.h"

namespace game::Vant::Events::Error {

EVENT(HideEventCanvas);
EVENT(ShowEventRootPanel);
EVENT(ShowErrorMapNotLoaded);
EVENT(ShowErrorVehicleNotLoaded);

}  // namespace game::Vant::Events::Error
