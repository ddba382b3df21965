// Figures that follow from the player's records and are stored nowhere.
#pragma once

#include "game/backend/caches/PF_Achievement.h"
#include "game/backend/caches/PF_Profile.h"
#include "game/economy/PF_Content.h"

namespace game {

inline LevelProgress PlayerLevel() {
    return LevelProgressOf(GetPfProfile().profileStatistics->Experience, *GetPfContent().experienceRule);
}

inline int SpentSkillPoints() {
    int spent = 0;
    for (const auto& talent : GetPfProfile().profileTalent->talentList) spent += talent->TalentLevel;
    return spent;
}

inline int FreeSkillPoints() { return GetPfProfile().profileStatistics->SkillPoint - SpentSkillPoints(); }

inline int64_t CompletedRoutes() {
    const AchievementStatistics& counters = *GetPfAchievement().achievementStatistics;
    return int64_t{counters.QuickMissionCount} + counters.CareerMissionCount + counters.OnlineGameCount +
           counters.SpecialMissionCount;
}

}  // namespace game
