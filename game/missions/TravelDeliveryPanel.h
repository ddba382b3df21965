// Asks at the cargo station how the trailer is to be parked, and holds the rig until that is answered.
#pragma once

#include "game/core/PayloadEnums.h"
#include "game/ui/VantPanel.h"

namespace game {

class TravelDeliveryPanel final : public VantPanel {
public:
    using Parkmode = game::Parkmode;

    /// Holds the rig, and sets the lock and the first choice for the mission under way.
    void TravelDeliverySelection();
    /// Marks the chosen card, and tells the mission manager.
    void CheckParkingUI();
    void SaveParkMode();
    /// Only reverse parking is ever barred.
    void LockedUI() { BarReversing(true); }
    void UnLockedUI() { BarReversing(false); }
    void HideAllActiveButton();

    Parkmode parkmodeStatus = Parkmode::skipParking;

private:
    void Enabled() override;
    void Choose(Parkmode mode);
    void BarReversing(bool barred);
    std::array<std::pair<Parkmode, Button*>, 3> Choices() const;

    Ref<Button> skipParkingButton, reverseParkingButton, perpendicularParkingButton, continueButton, closeButton;
    Ref<Text> explanationText, reverseExtraText, perpendicularExtraText;
    FIELDS(TravelDeliveryPanel, skipParkingButton, reverseParkingButton, perpendicularParkingButton, continueButton,
           closeButton, explanationText, reverseExtraText, perpendicularExtraText)
};

}  // namespace game
