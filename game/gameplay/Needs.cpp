#include "game/gameplay/Needs.h"

namespace game {
namespace {

constexpr int WarnsFromPercent = 10;

float Needs::* LevelOf(DriverNeed need) {
    constexpr float Needs::* Levels[] = {&Needs::HungerRate, &Needs::SleepRate, &Needs::ToiletRate};
    return Levels[size_t(need)];
}

}  // namespace

void Needs::LoadNeed(DriverNeed need, const ProfileGame& record) { this->*LevelOf(need) = record.*RowOf(need).saved; }

void Needs::LoadNeeds(const ProfileGame& record) {
    for (const DriverNeed need : ValuesOf<DriverNeed>()) LoadNeed(need, record);
    lastPercentLeft = {};
}

void Needs::StoreNeeds(ProfileGame& record) const {
    for (const DriverNeed need : ValuesOf<DriverNeed>()) record.*RowOf(need).saved = this->*LevelOf(need);
}

void Needs::GrowNeeds(const ContentGamePlay& rules) {
    for (const DriverNeed need : ValuesOf<DriverNeed>()) {
        float& level = this->*LevelOf(need);
        level = std::min(level + rules.*RowOf(need).perMinute / 60, rules.*RowOf(need).maximum);
    }
}

void Needs::CheckRatePercent(const ContentGamePlay& rules) {
    for (const DriverNeed need : ValuesOf<DriverNeed>()) {
        const NeedRow& row = RowOf(need);
        if (rules.*row.maximum <= 0) continue;
        const int left = 100 - Truncate(this->*LevelOf(need) / rules.*row.maximum * 100);
        const bool isNew = std::exchange(lastPercentLeft[size_t(need)], left) != left;
        if (left <= 0) {
            row.failure.Raise();
        } else if (isNew && left <= WarnsFromPercent) {
            row.warning.Raise(left);
        }
    }
}

float Needs::ShareLeft(DriverNeed need, const ContentGamePlay& rules) const {
    const float most = rules.*RowOf(need).maximum;
    return most > 0 ? Clamp01(1 - this->*LevelOf(need) / most) : 1;
}

}  // namespace game
