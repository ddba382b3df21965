// The driver's needs while he drives: each grows to its maximum.
#pragma once

#include <array>

#include "game/backend/caches/DriverNeeds.h"

namespace game {

class Needs {
public:
    void LoadNeeds(const ProfileGame& record);
    void LoadNeed(DriverNeed need, const ProfileGame& record);
    void StoreNeeds(ProfileGame& record) const;

    /// By one real second.
    void GrowNeeds(const ContentGamePlay& rules);
    /// Warns once at each of the last ten percent, and announces a failure at every call while none is left.
    void CheckRatePercent(const ContentGamePlay& rules);
    /// From 1, content, to 0.
    float ShareLeft(DriverNeed need, const ContentGamePlay& rules) const;

    float HungerRate = 0, SleepRate = 0, ToiletRate = 0;

private:
    std::array<int, CountOf<DriverNeed>()> lastPercentLeft{};
};

}  // namespace game
