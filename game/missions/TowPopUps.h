// The two offers of a tow truck: inside a drive to the last city, and from the menu to the player's garage.
#pragma once

#include "game/missions/MissionPopUp.h"
#include "game/ui/widgets/Money.h"
#include "records/catalogue/Places.h"

namespace game {

class TowPopUp : public MissionPopUp {
protected:
    void Enabled() override;
    void Offer(CityType city, const VantCurrency& offered);

    Ref<Button> watchButton;  // hidden: no advertisement pays for a tow
    Ref<Button> payButton, cancelButton;
    Ref<Text> targetCityText;
    Ref<PriceLine> priceText;
    FIELDS(TowPopUp, watchButton, payButton, cancelButton, targetCityText, priceText)

    VantCurrency price;
};

class TowTravelInGamePopupPanel final : public TowPopUp {
public:
    static inline InstanceRef<TowTravelInGamePopupPanel> Instance;

    void Open();

private:
    void Created() override;
    void Enabled() override;

    Ref<Object> farWarning;
    MORE_FIELDS(TowTravelInGamePopupPanel, TowPopUp, farWarning)
};

/// UIMenu.ShowMyTrucksTowPopUpPanel prices it; its caller opens it.
class TowTravelMenuPopupPanel final : public TowPopUp {
    void Enabled() override;
    void PriceOffer();

    int distance = 0;  // metres of the map, along the roads
};

}  // namespace game
