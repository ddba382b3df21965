// Hunger, sleep and toilet, as the screens show and meet them. The gameplay manager lets them grow.
#pragma once

#include "engine/ui/widgets/Bar.h"
#include "game/hud/Notices.h"

namespace game {

ENUM(DriverNeed, Hunger, Sleep, Toilet);

/// From 1, content, to 0.
float ShareLeft(DriverNeed need);
/// Sets it back, saves that under the given reason, and announces it.
void Satisfy(DriverNeed need, std::string_view reason);

/// Writes what is left of a need: "% 87.5", or "87.5 / 100". Its element has the state :low in the last quarter.
class NeedGauge final : public Widget {
public:
    DriverNeed need = DriverNeed::Hunger;
    bool outOfHundred = false;
    Ref<Text> rateText;
    Ref<Bar> rateBar;  // may be missing
    FIELDS(NeedGauge, need, outOfHundred, rateText, rateBar)

private:
    void FrameEnd() override;

    int shownTenths = -1;  // of a per cent
};

/// Blinks while a need is pressing, and makes an offence of one that has run out.
class NeedWarningLamp final : public WarningLamp {
public:
    DriverNeed need = DriverNeed::Hunger;
    FIELDS(NeedWarningLamp, need)

private:
    void Enabled() override;
    void OnFail();
};

}  // namespace game
