// The calendar: one prize for each day on which the player comes, a week at a time. The backend picks the day.
#pragma once

#include "engine/ui/widgets/RowList.h"
#include "engine/ui/widgets/Toggle.h"
#include "game/store/rewards/PrizePopUp.h"
#include "records/catalogue/ContentRules.h"

namespace game {

class DailyLoginRewardItem final : public Widget {
public:
    enum class State { Claimed, Due, Ahead };
    void Set(const DailyLoginData& day, State state);

private:
    Ref<Text> dayText;
    Ref<GoodsView> prize;
    Ref<Object> claimButton;
    FIELDS(DailyLoginRewardItem, dayText, prize, claimButton)
};

class DailyLoginCongratulationsPanel final : public PrizePopUp {
    void Enabled() override;
    void Show(bool state, const Shared<DailyLoginData>& day);

    Shared<DailyLoginData> shown;
};

class DailyLoginPanel final : public VantPanel {
public:
    bool tutorial = false;  // Back leads to the showroom

private:
    void Enabled() override;
    void Frame() override;

    void ShowDailyLoginPanel();
    void ShowLastPrize();
    void SelectWeek(int week);
    void Claim();
    void OnDailyLoginRewardClaimed();
    void Close();

    Ref<Button> backButton;
    Ref<ToggleGroup> weekTabs;
    Ref<RowList> dailyLoginRewardItemList;
    Ref<Image> bigRewardImage;
    Ref<Text> lastDayText, bigRewardText, bigRewardNote;
    FIELDS(DailyLoginPanel, backButton, weekTabs, dailyLoginRewardItemList, bigRewardImage, lastDayText, bigRewardText,
           bigRewardNote)

    Shared<DailyLoginData> selectedDailyLoginData;  // what the claim that is under way pays
    bool wasDue = false;
};

}  // namespace game
