// Small signs that screens set and forget: a level, the time left, the value of a slider.
#pragma once

#include "engine/ui/Ui.h"
#include "engine/ui/widgets/Slider.h"

namespace game {

using namespace engine;

/// <level-badge>: a hexagon with a number, in the colours of its rank.
class LevelBadge : public Widget {
public:
    void SetLevel(int level);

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
