#include "game/ui/widgets/Indicators.h"

#include "game/ui/Figures.h"

namespace game {

REGISTER_COMPONENT(LevelBadge);
REGISTER_COMPONENT(CountdownText);
REGISTER_COMPONENT(SliderValue);

void LevelBadge::SetLevel(int level) {
    constexpr int FirstLevels[] = {21, 41, 61, 81, 100};  // of the ranks above the lowest
    number->SetText(Concat(level));
    for (const int first : FirstLevels) OwnElement().Set(StyleName(Concat("from-", first)), level >= first);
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
