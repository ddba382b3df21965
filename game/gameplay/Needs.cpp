#include "game/gameplay/Needs.h"

#include "game/core/events/GamePlay.h"

namespace game {
namespace {

namespace GamePlay = Vant::Events::GamePlay;

constexpr int WarnsFromPercent = 10;

constexpr struct {
    float Needs::* level;
    float ProfileGame::* saved;
    float ContentGamePlay::* perMinute;
    float ContentGamePlay::* maximum;
    Event<int>* warning;
    Event<>* failure;
} needs[] = {
    {&Needs::HungerRate, &ProfileGame::HungerRate, &ContentGamePlay::HungerRatePerMinute,
     &ContentGamePlay::MaksHungerRate, &GamePlay::HungerWarning, &GamePlay::HungerFail},
    {&Needs::SleepRate, &ProfileGame::SleepRate, &ContentGamePlay::SleepRatePerMinute, &ContentGamePlay::MaksSleepRate,
     &GamePlay::SleepWarning, &GamePlay::SleepFail},
    {&Needs::ToiletRate, &ProfileGame::ToiletRate, &ContentGamePlay::ToiletRatePerMinute,
     &ContentGamePlay::MaksToiletRate, &GamePlay::ToiletWarning, &GamePlay::ToiletFail},
};

}  // namespace

void Needs::LoadNeeds(const ProfileGame& record) {
    for (const auto& need : needs) this->*need.level = record.*need.saved;
    lastPercentLeft = {};
}

void Needs::StoreNeeds(ProfileGame& record) const {
    for (const auto& need : needs) record.*need.saved = this->*need.level;
}

void Needs::GrowNeeds(const ContentGamePlay& rules) {
    for (const auto& need : needs)
        this->*need.level = std::min(this->*need.level + rules.*need.perMinute / 60, rules.*need.maximum);
}

void Needs::CheckRatePercent(const ContentGamePlay& rules) {
    for (size_t i = 0; i < std::size(needs); ++i) {
        const auto& need = needs[i];
        if (rules.*need.maximum <= 0) continue;
        const int left = 100 - Truncate(this->*need.level / rules.*need.maximum * 100);
        const bool isNew = std::exchange(lastPercentLeft[i], left) != left;
        if (left <= 0) {
            need.failure->Raise();
        } else if (isNew && left <= WarnsFromPercent) {
            need.warning->Raise(left);
        }
    }
}

}  // namespace game
