// The ferry: the choice of a port once the truck is on board, and the way of the rig to the other quay.
//
// The ship cannot do that itself: it is part of the cell that is left. FerryCrossing covers the screen meanwhile.
#pragma once

#include "game/ui/VantPanel.h"
#include "records/catalogue/Places.h"

namespace game {

/// One destination. Its element is :on in the port of departure, and :nearest in the one nearest to the route's end.
class RoroButton final : public Widget {
public:
    CityType _cityType = CityType::None;
    Ref<Button> roroButton;
    Ref<Object> lockObject;
    FIELDS(RoroButton, _cityType, roroButton, lockObject)

private:
    void Enabled() override;
    void RoroShipEnterInside(CityType port);
};

class RoroPanel final : public VantPanel {
    void Enabled() override;
    void RoroShipEnterInside(CityType port);
    void RoroShipClosePanel();
    bool IsAboard() const { return roroCityIndex != CityType::None; }
    Routine RoroShipStartRoute(CityType destination);

    std::vector<Ref<Text>> currentCityTexts;
    Ref<Button> backButton;
    FIELDS(RoroPanel, currentCityTexts, backButton)

    CityType roroCityIndex = CityType::None;  // where the truck boarded; None on land
};

}  // namespace game
