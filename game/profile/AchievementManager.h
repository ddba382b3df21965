// Decides when an achievement has been earned. It grants nothing: the profile answers Achievement.Completed.
#pragma once

#include "game/core/Manager.h"
#include "records/player/Progress.h"

namespace game {

/// An achievement is earned as soon as what it counts reaches its goal, or exceeds it.
struct AchievementProgress {
    int64_t counted = 0, goal = 0;
    bool hasToExceed = false;
    bool IsMet() const { return hasToExceed ? counted > goal : counted >= goal; }
};
AchievementProgress ProgressOf(AchievementType type);

/// Earned, whether it has been shown or not.
bool HoldsAchievement(AchievementType type);

class AchievementManager final : public ManagerOf<AchievementManager> {
public:
    void Init() override;
    /// Raises it if its rule is met and it is not held. Before Init the caches are still filling, and nothing happens.
    void CheckAchievement(AchievementType type);

private:
    void Enabled() override;
    /// For what the backend counts without telling the new figure.
    void ReadCountersFor(AchievementType type);
};

}  // namespace game
