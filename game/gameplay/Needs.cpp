#include "game/gameplay/Needs.h"

namespace game {
namespace {

constexpr int WarnsFromPercent = 10;

constexpr EnumTable<DriverNeed, float Needs::*> Levels({&Needs::HungerRate, &Needs::SleepRate, &Needs::ToiletRate});

}  // namespace

void Needs::LoadNeed(DriverNeed need, const ProfileGame& record) {
    this->*Levels[need] = record.*NeedRules[need].saved;
}

void Needs::LoadNeeds(const ProfileGame& record) {
    for (const DriverNeed need : ValuesOf<DriverNeed>()) LoadNeed(need, record);
    lastPercentLeft = {};
}

void Needs::StoreNeeds(ProfileGame& record) const {
    for (const DriverNeed need : ValuesOf<DriverNeed>()) record.*NeedRules[need].saved = this->*Levels[need];
}

void Needs::GrowNeeds(const ContentGamePlay& rules) {
    for (const DriverNeed need : ValuesOf<DriverNeed>()) {
        float& level = this->*Levels[need];
        level = std::min(level + rules.*NeedRules[need].perMinute / 60, rules.*NeedRules[need].maximum);
    }
}

void Needs::CheckRatePercent(const ContentGamePlay& rules) {
    for (const DriverNeed need : ValuesOf<DriverNeed>()) {
        const float most = rules.*NeedRules[need].maximum;
        if (most <= 0) continue;
        const int left = 100 - Truncate(this->*Levels[need] / most * 100);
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
    return most > 0 ? Clamp01(1 - this->*Levels[need] / most) : 1;
}

}  // namespace game
