#include "game/ui/widgets/Indicators.h"

namespace game {

REGISTER_COMPONENT(LevelBadge);
REGISTER_COMPONENT(SliderValue);

void LevelBadge::SetLevel(int level) {
    constexpr int FirstLevels[] = {21, 41, 61, 81, 100};  // of the ranks above the lowest
    number->SetText(Concat(level));
    for (const int first : FirstLevels) OwnElement().Set(StyleName(Concat("from-", first)), level >= first);
}

void SliderValue::Enabled() {
    Listen<&SliderValue::Write>(slider->moved);
    Write();
}

void SliderValue::Write() { value->SetText(Concat(RoundHalfAway(slider->Share() * 100))); }

}  // namespace game
