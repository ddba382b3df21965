#include "game/ui/widgets/Indicators.h"

#include "game/ui/Figures.h"

namespace game {

REGISTER_COMPONENT(RedDot);
REGISTER_COMPONENT(LevelBadge);
REGISTER_COMPONENT(CountdownText);
REGISTER_COMPONENT(SliderValue);

void RedDot::SetShown(bool shown) {
    Owner().SetActive(shown);
    OwnElement().Set("counted", false);
    count->SetText("");
}

void RedDot::SetCount(int number) {
    Owner().SetActive(number > 0);
    OwnElement().Set("counted");
    count->SetText(number > 99 ? "99+" : Concat(number));
}

void LevelBadge::SetLevel(int level, bool earned) {
    number->SetText(Concat(level));
    OwnElement().Set(":off", !earned);
}

void CountdownText::CountTo(UtcTime time) {
    end = time;
    shownSeconds = -1;
    SetText(Figures::TimeLeft(time - Time::Utc()));
}

void CountdownText::Frame() {
    if (!end) return;
    const auto left = std::chrono::ceil<std::chrono::seconds>(*end - Time::Utc());
    if (std::exchange(shownSeconds, left.count()) != left.count()) SetText(Figures::TimeLeft(left));
    if (left.count() > 0) return;
    end.reset();
    ended.Raise();
}

void SliderValue::Enabled() {
    Listen<&SliderValue::Write>(slider->moved);
    Write();
}

void SliderValue::Write() { value->SetText(Concat(RoundHalfAway(slider->Share() * 100))); }

}  // namespace game
