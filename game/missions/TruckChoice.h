// With which truck the player travels, and what they are told when none may drive there.
#pragma once

#include "engine/ui/widgets/RowList.h"
#include "game/garage/TruckFigures.h"
#include "game/missions/MissionPopUp.h"
#include "game/ui/AwaitedAnswer.h"
#include "records/player/InventoryTruck.h"

namespace game {

class FastTravelSelectTruckButton final : public Widget {
public:
    void Set(const InventoryTruck& truck);

private:
    Ref<Image> truckImage;
    Ref<Text> truckNameText;
    Ref<TruckTallies> tallies;
    FIELDS(FastTravelSelectTruckButton, truckImage, truckNameText, tallies)
};

/// The picked truck becomes the selected one when the journey has come about, and not before.
class FastTravelSelectTruckPanel final : public MissionPopUp {
    void Enabled() override;
    void ShowFastTravelSelectTruckPanel(RegionType region, CityType city);

    Ref<Button> closeButton, confirmButton;
    Ref<RowList> fastTravelSelectTruckButtonList;
    FIELDS(FastTravelSelectTruckPanel, closeButton, confirmButton, fastTravelSelectTruckButtonList)

    CityType targetCity = CityType::None;
    std::vector<Shared<InventoryTruck>> candidates;
    AwaitedAnswer journey;
    std::string truck;  // the instance id of the picked one
};

class FastTravelDontHaveTruckPopUpPanel final : public MissionPopUp {
    void Enabled() override;

    Ref<Text> dontHaveTruckText;
    Ref<Button> goShowroomButton, closeButton;
    FIELDS(FastTravelDontHaveTruckPopUpPanel, dontHaveTruckText, goShowroomButton, closeButton)
};

}  // namespace game
