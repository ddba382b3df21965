#include "game/backend/caches/DriverNeeds.h"

#include "game/backend/caches/PF_Profile.h"
#include "game/core/events/GamePlay.h"
#include "game/core/events/PlayFab.h"

namespace game {

using namespace Vant::Events;

const NeedRow& RowOf(DriverNeed need) {
    using Rules = ContentGamePlay;
    static const NeedRow rows[] = {
        {&ProfileGame::HungerRate, &Rules::HungerRatePerMinute, &Rules::MaksHungerRate, GamePlay::HungerWarning,
         GamePlay::HungerFail, GamePlay::HungerViolation, PlayFab::OnHunger, "Hunger", "ITEM_HUNGER_CLASS"},
        {&ProfileGame::SleepRate, &Rules::SleepRatePerMinute, &Rules::MaksSleepRate, GamePlay::SleepWarning,
         GamePlay::SleepFail, GamePlay::SleeplessViolation, PlayFab::OnSleep, "Rest", "ITEM_SLEEP_CLASS"},
        {&ProfileGame::ToiletRate, &Rules::ToiletRatePerMinute, &Rules::MaksToiletRate, GamePlay::ToiletWarning,
         GamePlay::ToiletFail, GamePlay::ToiletViolation, PlayFab::OnToilet, "Toilet", "ITEM_TOILET_CLASS"}};
    return rows[size_t(need)];
}

void Satisfy(DriverNeed need, std::string_view reason) {
    (*GetPfProfile().profileGame).*RowOf(need).saved = 0;
    GetPfProfile().UpdateGameProfile(reason);
    RowOf(need).met.Raise();
}

}  // namespace game
