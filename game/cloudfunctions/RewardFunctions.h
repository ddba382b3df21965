// Cloud functions that hand out prizes: the lucky wheel, the daily log-in and VIP levels.
#pragma once

#include "game/cloudfunctions/Wrapper.h"

namespace game {

namespace Azure_Economy {

/// Fetches what each wheel can give.
WRAPPER(LuckyDropTableData);
/// Spins the first wheel.
WRAPPER(GrantLuckyItemData);

}  // namespace Azure_Economy

namespace Azure_Inventory {

/// Settles a spin; the count is -1.
WRAPPER(ModifyItemUsageData, const std::string& itemInstanceId, int usageCount);

}  // namespace Azure_Inventory

namespace Azure_Other {

WRAPPER(DailyLoginClaimData);
WRAPPER(VipFillData, int increaseRate);

}  // namespace Azure_Other

}  // namespace game
