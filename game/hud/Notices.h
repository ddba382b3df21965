// What the driving screen tells unasked: warning lamps, banners, and how to look around.
#pragma once

#include "game/ui/VantPanel.h"
#include "game/ui/widgets/Money.h"
#include "records/Record.h"

namespace game {

/// Blinks while it is on. Its element needs a `group`, and a style that shows it in the state :on (hud/dash.xml).
/// The lamps of the cab's own dashboard are lit by vehicle/cab/InteriorSystem.cpp.
class WarningLamp : public Widget {
public:
    bool IsOn() const { return blinking.IsPlaying(); }

protected:
    void SetOn(bool on);

private:
    Tween blinking;
};

class FuelWarningLamp final : public WarningLamp {
    void Enabled() override;
    void FuelWarning() { SetOn(true); }
    void FuelWarningEnd() { SetOn(false); }
};

/// The fare of a passenger.
class AlertPanel final : public VantPanel {
public:
    int type = 0;
    int price = 0;

private:
    void Enabled() override;
    Routine AlertPanelOpen(int alertType, int amount);

    Ref<Text> priceText;
    FIELDS(AlertPanel, priceText)

    RoutineHandle showing;
};

class HudBanners final : public Component {
public:
    NESTED_ENUM(Penalty, Crash, TrafficLight, Sleppless, Speed);

    Penalty currentPenalty = Penalty::Crash;

private:
    void Enabled() override;
    void AssistantActivated();
    void HideEmergency();
    Routine ShowWash();
    Routine ShowDoor();
    Routine ShowPenaltyPanel();
    Routine ChangedCamera();

    Ref<UIGroup> emergencyPanel, washPanel, doorPanel, penaltyPanel, insideJoystick, orbitImg;
    std::vector<Ref<Object>> penaltyLogo;  // in the order of Penalty
    Ref<PriceLine> washPriceText;
    FIELDS(HudBanners, currentPenalty, emergencyPanel, washPanel, doorPanel, penaltyPanel, insideJoystick, orbitImg,
           penaltyLogo, washPriceText)

    bool assistanActivated = true;  // the banner may be shown
    RoutineHandle hinting, atDoor;
};

}  // namespace game
