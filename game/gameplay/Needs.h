// The driver's needs while he drives: each grows to its maximum.
#pragma once

#include <array>

#include "game/backend/caches/DriverNeeds.h"

namespace game {

class Needs : public NeedLevels {
public:
    void LoadNeeds(const NeedLevels& record);
    void LoadNeed(DriverNeed need, const NeedLevels& record);
    void StoreNeeds(NeedLevels& record) const { record = *this; }

    /// By one real second.
    void GrowNeeds(const ContentGamePlay& rules);
    /// Warns once at each of the last ten percent, and announces a failure at every call while none is left.
    void CheckRatePercent(const ContentGamePlay& rules);
    /// So little is left that the driver is warned.
    bool IsPressing(DriverNeed need, const ContentGamePlay& rules) const;
    /// From 1, content, to 0.
    float ShareLeft(DriverNeed need, const ContentGamePlay& rules) const;

private:
    std::array<int, CountOf<DriverNeed>()> lastPercentLeft{};
};

}  // namespace game
