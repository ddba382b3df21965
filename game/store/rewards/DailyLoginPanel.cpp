#include "game/store/rewards/DailyLoginPanel.h"

#include "game/backend/caches/PF_Profile.h"
#include "game/core/events/PlayFab.h"
#include "game/core/events/UICommon.h"
#include "game/economy/PF_Content.h"
#include "game/garage/ShowroomPanel.h"
#include "game/menu/RedDotUIManager.h"
#include "game/ui/Figures.h"
#include "records/rules/DailyCalendar.h"

namespace game {

using namespace Vant::Events;

REGISTER_COMPONENT(DailyLoginRewardItem);
REGISTER_COMPONENT(DailyLoginCongratulationsPanel);
REGISTER_COMPONENT(DailyLoginPanel);

namespace {

constexpr int DaysInWeek = 7;

List<Shared<DailyLoginData>> Days() {
    const Shared<DailyLogin> calendar = GetPfContent().contentDailyLogin->Active();
    return calendar ? calendar->dailyLoginDataList : List<Shared<DailyLoginData>>();
}

int ClaimedDays() { return records::ClaimedDays(*GetPfProfile().profileDailyLogin, Time::Utc(), int(Days().size())); }

bool IsDue() { return RedDotUIManager::GetRedDotStatus(RedDotKey::DailyLogin); }

std::string NameOfDay(const DailyLoginData& day) {
    return Service<Texts>().GetWith("day_key", {{"{DAY}", Concat(day.DayCount)}});
}

/// With the money that an owner of its truck gets instead.
Shared<DailyLoginData> AsItWouldPay(const Shared<DailyLoginData>& day) {
    if (day->prizeList.empty() || !WouldOwnTwice(day->prizeList.front()->ItemId)) return day;
    const auto paid = New<DailyLoginData>(day->DayCount);
    paid->prizeCurrencyList.push_back(New<VantCurrency>(InsteadOfOwnedCalendarPrize));
    return paid;
}

void ShowPrizeOf(const DailyLoginData& day, GoodsView& view) {
    if (!day.prizeList.empty()) return view.ShowItem(day.prizeList.front()->ItemId);
    if (!day.prizeCurrencyList.empty()) view.ShowMoney(*day.prizeCurrencyList.front());
}

}  // namespace

void DailyLoginRewardItem::Set(const DailyLoginData& day, State state) {
    dayText->SetText(NameOfDay(day));
    ShowPrizeOf(day, *prize);
    OwnElement().Set(":claimed", state == State::Claimed);
    OwnElement().Set(":due", state == State::Due);
    claimButton->SetActive(state == State::Due);
}

void DailyLoginCongratulationsPanel::Enabled() {
    Listen<&DailyLoginCongratulationsPanel::Show>(UICommon::ShowDailyLoginRewardClaimPanel);
    Listen(closeButton->onClick, [this] { UICommon::ShowDailyLoginRewardClaimPanel.Raise(false, shown); });
}

void DailyLoginCongratulationsPanel::Show(bool state, const Shared<DailyLoginData>& day) {
    shown = day;
    headerText->SetText(NameOfDay(*day));
    ShowPrizeOf(*day, Prize());
    SetShown(state, day->prizeList.empty() ? "" : day->prizeList.front()->ItemId.Str());
}

void DailyLoginPanel::Enabled() {
    tutorial = false;
    Listen<&DailyLoginPanel::ShowDailyLoginPanel>(UICommon::ShowDailyLoginPanel);
    Listen<&DailyLoginPanel::OnDailyLoginRewardClaimed>(PlayFab::OnDailyLoginRewardClaimed);
    Listen<&DailyLoginPanel::SelectWeek>(weekTabs->chosen);
    Listen<&DailyLoginPanel::Claim>(dailyLoginRewardItemList->pressed);
    Listen<&DailyLoginPanel::Close>(backButton->onClick);
}

// Midnight may pass while it is open, or the backend tell of a claim whose reply was lost.
void DailyLoginPanel::Frame() {
    if (!wasDue && IsDue()) ShowDailyLoginPanel();
    if (wasDue && !IsDue()) SelectWeek(weekTabs->Chosen());
}

void DailyLoginPanel::ShowDailyLoginPanel() {
    GetPfProfile().FinishTutorial();
    if (Days().empty()) return;
    ShowLastPrize();
    const int week = std::min(ClaimedDays(), int(Days().size()) - 1) / DaysInWeek;
    weekTabs->Choose(week);
    SelectWeek(week);
    dailyLoginRewardItemList->PopIn(PopUpSeconds, PopUpSeconds / DaysInWeek);
}

void DailyLoginPanel::ShowLastPrize() {
    const Shared<DailyLoginData> last = Days().back();
    if (last->prizeList.empty()) return;
    const String& truck = last->prizeList.front()->ItemId;
    lastDayText->SetText(NameOfDay(*last));
    bigRewardImage->Load(truck);
    bigRewardText->SetKey(truck);
    bigRewardNote->SetText(
        Service<Texts>().GetWith(WouldOwnTwice(truck) ? "calendar_owned" : "calendar_goal",
                                 {{"{COUNT}", Figures::Amount(InsteadOfOwnedCalendarPrize.Amount)}}));
}

void DailyLoginPanel::SelectWeek(int week) {
    using enum DailyLoginRewardItem::State;
    wasDue = IsDue();
    const List<Shared<DailyLoginData>> days = Days();
    const int first = std::min(week * DaysInWeek, int(days.size()));
    const auto shown = std::views::iota(first, std::min(first + DaysInWeek, int(days.size())));
    if (int(shown.size()) < DaysInWeek) LOG_WARNING("Daily Login Count Error");
    dailyLoginRewardItemList->Fill<DailyLoginRewardItem>(
        shown, [](int day) { return Concat("day", day + 1); },
        [&](DailyLoginRewardItem& tile, int day) {
            const bool isJustPaid = selectedDailyLoginData && selectedDailyLoginData->DayCount == days[day]->DayCount;
            if (day < ClaimedDays()) return tile.Set(isJustPaid ? *selectedDailyLoginData : *days[day], Claimed);
            tile.Set(*AsItWouldPay(days[day]), day == ClaimedDays() && wasDue ? Due : Ahead);
        });
}

void DailyLoginPanel::Claim() {
    if (!IsDue() || ClaimedDays() >= int(Days().size())) return;
    selectedDailyLoginData = AsItWouldPay(Days()[ClaimedDays()]);
    UICommon::DailyLoginRewardClaim.Raise();
}

void DailyLoginPanel::OnDailyLoginRewardClaimed() {
    // After a lost reply the backend is a day ahead.
    if (!selectedDailyLoginData || selectedDailyLoginData->DayCount != ClaimedDays())
        selectedDailyLoginData = Days().at(ClaimedDays() - 1);
    UICommon::ShowDailyLoginRewardClaimPanel.Raise(true, selectedDailyLoginData);
    SelectWeek(weekTabs->Chosen());
}

void DailyLoginPanel::Close() {
    HideGroup(canvasGroup);
    Owner().SetActive(false);
    if (std::exchange(tutorial, false)) ShowroomPanel::Instance->GoBackTutorial();
}

}  // namespace game
