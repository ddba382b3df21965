// Asks at the cargo station how the trailer is to be parked, and holds the rig until that is answered.
#pragma once

#include "game/core/PayloadEnums.h"
#include "game/ui/VantPanel.h"

namespace game {

class TravelDeliveryPanel final : public VantPanel {
public:
    using Parkmode = game::Parkmode;

    Parkmode parkmodeStatus = Parkmode::skipParking;

private:
    void Enabled() override;
    void TravelDeliverySelection();
    void Choose(Parkmode mode);
    void SaveParkMode();
    std::array<std::pair<Parkmode, Button*>, 3> Choices() const;

    Ref<Button> skipParkingButton, reverseParkingButton, perpendicularParkingButton, continueButton, closeButton;
    FIELDS(TravelDeliveryPanel, skipParkingButton, reverseParkingButton, perpendicularParkingButton, continueButton,
           closeButton)
};

}  // namespace game
