// Events: the error canvas.
#pragma once

#include "game/core/Registry.h"

namespace game::Vant::Events::Error {

EVENT(HideEventCanvas);
EVENT(ShowEventRootPanel);
EVENT(ShowErrorTooDear);
EVENT(ShowErrorMapNotLoaded);
EVENT(ShowErrorVehicleNotLoaded);
EVENT(ShowErrorTruckOnTheMission);
EVENT(ShowErrorCompanyDriverBuyDiamond);
EVENT(ShowErrorCompanyDriverUpgradeDiamond);

}  // namespace game::Vant::Events::Error
