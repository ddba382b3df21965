// The stops that cost nothing: a rest, a toilet, and a lift for a hitch-hiker.
#pragma once

#include "game/hud/NeedGauges.h"
#include "game/vehicle/sensor/HitchhikerScreen.h"

namespace game {

/// Offers the stop at which the driver is, with the gauge of the need that it satisfies.
class StopPopUpPanel final : public Widget {
    void Enabled() override;
    void Offer(DriverNeed met);
    void Show(bool shown);

    bool onFoot = false;
    Ref<Icon> symbol;
    Ref<Button> offerButton;
    Ref<Text> offerText;
    FIELDS(StopPopUpPanel, onFoot, symbol, offerButton, offerText)

    DriverNeed need{};
};

/// Holds the truck while its bar fills. A visit that ends early meets no need.
class StopPanel final : public VantPanel {
    void Enabled() override;
    void Begin(DriverNeed met);
    Routine BarFill();
    void End();

    bool onFoot = false;
    Ref<Icon> symbol;
    Ref<Text> visitText;
    Ref<Button> restExitButton;
    Ref<Bar> energyBarImage;
    Ref<UIGroup> controls;  // of the screen below, which rest meanwhile
    FIELDS(StopPanel, onFoot, symbol, visitText, restExitButton, energyBarImage, controls)

    DriverNeed need{};

    bool isVisiting = false;
    RoutineHandle filling;
};

class HitchhikerPanel final : public HitchhikerScreen {
public:
    void PopupShow(bool isSeatTaken) override;
    void PopupHide() override;

private:
    void Enabled() override;
    void PickUp();

    Ref<UIGroup> passengerPickup, passengerFull;
    Ref<Button> pickUpBtn;
    FIELDS(HitchhikerPanel, passengerPickup, passengerFull, pickUpBtn)
};

}  // namespace game
