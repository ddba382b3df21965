#include "game/hud/NeedGauges.h"

#include "game/backend/PF_Profile.h"
#include "game/core/events/GamePlay.h"
#include "game/core/events/PlayFab.h"
#include "game/economy/PF_Content.h"
#include "game/gameplay/GameplayManager.h"
#include "game/vehicle/Circumstances.h"

namespace game {

using namespace Vant::Events;

REGISTER_COMPONENT(NeedGauge);
REGISTER_COMPONENT(NeedWarningLamp);

namespace {

struct NeedRow {
    float GameplayManager::* running;
    float ProfileGame::* stored;
    float ContentGamePlay::* most;
    Event<int>& warning;
    Event<>&fail, &violation, &met;
    const char* failReason;
};

const NeedRow& RowOf(DriverNeed need) {
    static const NeedRow rows[] = {
        {&GameplayManager::HungerRate, &ProfileGame::HungerRate, &ContentGamePlay::MaksHungerRate,
         GamePlay::HungerWarning, GamePlay::HungerFail, GamePlay::HungerViolation, PlayFab::OnHunger, "Hunger"},
        {&GameplayManager::SleepRate, &ProfileGame::SleepRate, &ContentGamePlay::MaksSleepRate, GamePlay::SleepWarning,
         GamePlay::SleepFail, GamePlay::SleeplessViolation, PlayFab::OnSleep, "Rest"},
        {&GameplayManager::ToiletRate, &ProfileGame::ToiletRate, &ContentGamePlay::MaksToiletRate,
         GamePlay::ToiletWarning, GamePlay::ToiletFail, GamePlay::ToiletViolation, PlayFab::OnToilet, "Toilet"}};
    return rows[size_t(need)];
}

float ShareLeftAt(float level, const NeedRow& row) {
    const float most = PlayFabManager::Instance ? (*GetPfContent().contentGamePlay).*row.most : 0;
    return most > 0 ? Clamp01(1 - level / most) : 1;
}

}  // namespace

float ShareLeft(DriverNeed need) {
    const NeedRow& row = RowOf(need);
    return ShareLeftAt(GameplayManager::Instance ? (*GameplayManager::Instance).*row.running : 0, row);
}

void Satisfy(DriverNeed need, std::string_view reason) {
    PlayerDrive().*RowOf(need).stored = 0;
    GetPfProfile().UpdateGameProfile(reason);
    RowOf(need).met.Raise();
}

void NeedGauge::FrameEnd() {
    constexpr float LowBelow = 0.25f;
    const float left = ShareLeft(need);
    const int tenths = RoundHalfAway(left * 1000);
    if (std::exchange(shownTenths, tenths) == tenths) return;
    const std::string figure = Service<Texts>().numbers.Fixed(tenths / 10.0, 1);
    rateText->SetText(outOfHundred ? figure + " / 100" : "% " + figure);
    if (rateBar) rateBar->SetFill(left);
    OwnElement().Set(state::low, left < LowBelow);
}

void NeedWarningLamp::Enabled() {
    constexpr float PressingBelow = 0.1f;
    const NeedRow& row = RowOf(need);
    Listen(row.warning, [this] { SetOn(true); });
    Listen(row.met, [this, &row] { SetOn(IsOn() && ShareLeftAt(PlayerDrive().*row.stored, row) <= PressingBelow); });
    Listen<&NeedWarningLamp::OnFail>(row.fail);
}

void NeedWarningLamp::OnFail() {
    if (!PlayerDrive().Kind().needsGrow) return;
    RowOf(need).violation.Raise();
    Satisfy(need, RowOf(need).failReason);
}

}  // namespace game
