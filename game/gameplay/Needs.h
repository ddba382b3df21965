// The driver's hunger, sleep and toilet: 0 is satisfied, and each grows to its maximum.
#pragma once

#include <array>

#include "game/records/ContentWorld.h"
#include "game/records/Profile.h"

namespace game {

class Needs {
public:
    void LoadNeeds(const ProfileGame& record);
    void StoreNeeds(ProfileGame& record) const;

    /// By one real second. A need without a maximum is off.
    void GrowNeeds(const ContentGamePlay& rules);
    /// Warns once at each of the last ten percent, and announces a failure at every call while none is left.
    void CheckRatePercent(const ContentGamePlay& rules);

    float HungerRate = 0, SleepRate = 0, ToiletRate = 0;

private:
    std::array<int, 3> lastPercentLeft{};
};

}  // namespace game
