// The stops that cost nothing: a rest, a toilet, and a lift for a hitch-hiker.
#pragma once

#include "game/hud/NeedGauges.h"
#include "game/vehicle/sensor/HitchhikerScreen.h"

namespace game {

/// Offers the stop that satisfies its need. Meanwhile the element around it has the state :offer.
class StopPopUpPanel final : public Widget {
    void Enabled() override;
    void Offer(bool offered);

    DriverNeed need = DriverNeed::Sleep;
    Ref<Button> sleepButton;
    FIELDS(StopPopUpPanel, need, sleepButton)
};

/// Holds the truck while its bar fills. A visit that ends early meets no need.
class StopPanel final : public VantPanel {
    void Enabled() override;
    void Begin();
    Routine BarFill();
    void End();
    const NeedStop& Stop() const { return RowOf(need).stop.value(); }

    DriverNeed need = DriverNeed::Sleep;
    Ref<Button> restExitButton;
    Ref<Bar> energyBarImage;
    Ref<UIGroup> controls;  // of the screen below, which rest meanwhile
    FIELDS(StopPanel, need, restExitButton, energyBarImage, controls)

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
