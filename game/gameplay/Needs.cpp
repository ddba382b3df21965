#include "game/gameplay/Needs.h"

namespace game {
namespace {

constexpr int WarnsFromPercent = 10;

}  // namespace

void Needs::LoadNeed(DriverNeed need, const NeedLevels& record) {
    this->*NeedRules[need].level = record.*NeedRules[need].level;
}

void Needs::LoadNeeds(const NeedLevels& record) {
    NeedLevels::operator=(record);
    lastPercentLeft = {};
}

void Needs::GrowNeeds(const ContentGamePlay& rules) {
    for (const NeedRule& need : NeedRules)
        this->*need.level = std::min(this->*need.level + rules.*need.perMinute / 60, rules.*need.maximum);
}

void Needs::CheckRatePercent(const ContentGamePlay& rules) {
    for (const DriverNeed need : ValuesOf<DriverNeed>()) {
        const float most = rules.*NeedRules[need].maximum;
        if (most <= 0) continue;
        const int left = 100 - Truncate(this->*NeedRules[need].level / most * 100);
        const bool isNew = std::exchange(lastPercentLeft[size_t(need)], left) != left;
        if (left <= 0) {
            RowOf(need).failure.Raise();
        } else if (isNew && left <= WarnsFromPercent) {
            RowOf(need).warning.Raise(left);
        }
    }
}

float Needs::ShareLeft(DriverNeed need, const ContentGamePlay& rules) const {
    const float most = rules.*NeedRules[need].maximum;
    return most > 0 ? Clamp01(1 - this->*NeedRules[need].level / most) : 1;
}

}  // namespace game
