// Events: the caches have been read anew after a call that failed on the wire.
#pragma once

#include "game/core/Registry.h"

namespace game::Vant::Events::PlayFab {

EVENT(OnInventoryCaughtUp);
/// Only if the company has turned out to be different.
EVENT(OnCompanyCaughtUp);

}  // namespace game::Vant::Events::PlayFab
