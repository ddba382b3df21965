// The stops that cost nothing: a rest, a toilet, and a lift for a hitch-hiker.
#pragma once

#include "game/hud/NeedGauges.h"
#include "game/vehicle/sensor/HitchhikerScreen.h"

namespace game {

/// Rest and toilet are twins but for this.
struct StopKind {
    DriverNeed need;
    Event<>&started, &exited;
    const char* reason;  // of the save, and the name under which it holds the truck
};

class StopPopUpPanel : public Component {
public:
    Ref<Button> sleepButton;
    FIELDS(StopPopUpPanel, sleepButton)

protected:
    explicit StopPopUpPanel(const StopKind& kind) : kind(kind) {}

private:
    void Enabled() override;

    const StopKind& kind;
};

/// Holds the truck while its bar fills. A visit that ends early meets no need.
class StopPanel : public VantPanel {
public:
    Ref<Button> restExitButton;
    Ref<Bar> energyBarImage;
    Ref<UIGroup> controls;  // of the screen below, which rest meanwhile
    FIELDS(StopPanel, restExitButton, energyBarImage, controls)

protected:
    explicit StopPanel(const StopKind& kind) : kind(kind) {}

private:
    void Enabled() override;
    void Begin();
    Routine BarFill();
    void End();

    const StopKind& kind;
    bool isVisiting = false;
    RoutineHandle filling;
};

struct RestPopUpPanel final : StopPopUpPanel {
    RestPopUpPanel();
};
struct ToiletPopUpPanel final : StopPopUpPanel {
    ToiletPopUpPanel();
};
struct RestAreaPanel final : StopPanel {
    RestAreaPanel();
};
struct ToiletAreaPanel final : StopPanel {
    ToiletAreaPanel();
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
