#include "game/gameplay/Needs.h"

namespace game {
namespace {

constexpr int WarnsFromPercent = 10;

int PercentLeft(float level, float most) { return 100 - Truncate(level / most * 100); }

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
        const int left = PercentLeft(this->*NeedRules[need].level, most);
        const bool isNew = std::exchange(lastPercentLeft[size_t(need)], left) != left;
        if (left <= 0) {
            RowOf(need).failure.Raise();
        } else if (isNew && left <= WarnsFromPercent) {
            RowOf(need).warning.Raise(left);
        }
    }
}

bool Needs::IsPressing(DriverNeed need, const ContentGamePlay& rules) const {
    const float most = rules.*NeedRules[need].maximum;
    return most > 0 && PercentLeft(this->*NeedRules[need].level, most) <= WarnsFromPercent;
}

float Needs::ShareLeft(DriverNeed need, const ContentGamePlay& rules) const {
    const float most = rules.*NeedRules[need].maximum;
    return most > 0 ? Clamp01(1 - this->*NeedRules[need].level / most) : 1;
}

}  // namespace game
