// The two screens that are all map, and on which a tap on a city offers the journey there.
#pragma once

#include "game/missions/TravelPopUps.h"

namespace game {

class MapPanel;

class TravelMapPanel : public VantPanel {
protected:
    void Enabled() override;
    void Disabled() override { PutAwayMap(); }
    void BringMap();
    void PutAwayMap();
    bool HasMap() const;

    Ref<MapPanel> mapPanel;
    Ref<CityPopUp> fastTravelPopup, freeTravelPopup;
    FIELDS(TravelMapPanel, mapPanel, fastTravelPopup, freeTravelPopup)

private:
    void FrameEnd() override;
    void Offer(CityPopUp& popUp, CityType city, const Ref<Object>& marker);
};

/// From the hub, and from a travel area inside a drive.
class FastTravelPanel final : public TravelMapPanel {
    void Enabled() override;
    void Open();
    void Leave();

    Ref<Button> cancelButton;
    MORE_FIELDS(FastTravelPanel, TravelMapPanel, cancelButton)
};

/// Leads on to the ways to play from where the truck stands, or to another city first.
class FreeDrivePanel final : public TravelMapPanel {
    void Enabled() override;
    void Frame() override;
    void Open();
    void LeaveFor(Event<>& next);

    Ref<Button> continueButton, backButton;
    MORE_FIELDS(FreeDrivePanel, TravelMapPanel, continueButton, backButton)
};

}  // namespace game
