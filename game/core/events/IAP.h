// Events: the store service for purchases with real money.
#pragma once

#include "game/core/Registry.h"

namespace game::Vant::Events::IAP {

EVENT(WaitingProcessClose, bool);  // open
EVENT(InitializationFail);
EVENT(ProductFail);
EVENT(PurchaseSuccess);
EVENT(IOS_RestoreSuccess);

}  // namespace game::Vant::Events::IAP
