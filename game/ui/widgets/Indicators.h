// Small signs that screens set and forget: a red dot, a level, the time left, the value of a slider.
#pragma once

#include "engine/ui/Ui.h"
#include "engine/ui/widgets/Slider.h"

namespace game {

using namespace engine;

/// <red-dot>: something new is waiting behind a button.
class RedDot : public Widget {
public:
    void SetShown(bool shown);
    /// With the number in it; none hides it.
    void SetCount(int number);

private:
    Ref<Text> count;
    FIELDS(RedDot, count)
};

/// <level-badge>: a hexagon with a number, dark while it has not been earned. <stars> are plain Steps.
class LevelBadge : public Widget {
public:
    void SetLevel(int level, bool earned = true);

private:
    Ref<Text> number;
    FIELDS(LevelBadge, number)
};

/// <countdown>: the real time that is left, kept up to date.
class CountdownText : public Text {
public:
    void CountTo(UtcTime time);

    /// Once, when the time has come.
    WidgetEvent<> ended{"ended"};

private:
    void Frame() override;

    std::optional<UtcTime> end;
    int64_t shownSeconds = -1;
};

/// Writes where a slider stands, from 0 to 100.
class SliderValue : public Component {
    void Enabled() override;
    void Write();

    Ref<Slider> slider;
    Ref<Text> value;
    FIELDS(SliderValue, slider, value)
};

}  // namespace game
