// With which truck the player travels, and what they are told when none may drive there.
#pragma once

#include "engine/ui/widgets/RowList.h"
#include "game/missions/MissionPopUp.h"
#include "game/records/InventoryTruck.h"
#include "game/ui/AwaitedAnswer.h"

namespace game {

class FastTravelSelectTruckButton final : public Widget {
public:
    void Set(const InventoryTruck& truck);

private:
    Ref<Image> truckImage;
    Ref<Text> truckNameText;
    FIELDS(FastTravelSelectTruckButton, truckImage, truckNameText)
};

/// Picking a row selects that truck in the profile. Unless the journey comes about, the former one is selected again.
class FastTravelSelectTruckPanel final : public MissionPopUp {
    void Enabled() override;
    void ShowFastTravelSelectTruckPanel(RegionType region, CityType city);
    void Pick(int row);
    void Confirm();
    void SelectFormerTruck();

    Ref<Button> closeButton, confirmButton;
    Ref<RowList> fastTravelSelectTruckButtonList;
    FIELDS(FastTravelSelectTruckPanel, closeButton, confirmButton, fastTravelSelectTruckButtonList)

    CityType targetCity = CityType::None;
    std::vector<Shared<InventoryTruck>> candidates;
    AwaitedAnswer journey;
    std::string formerTruck;  // its instance id, while another is selected on trial
};

class FastTravelDontHaveTruckPopUpPanel final : public MissionPopUp {
    void Enabled() override;

    Ref<Text> dontHaveTruckText;
    Ref<Button> goShowroomButton, closeButton;
    FIELDS(FastTravelDontHaveTruckPopUpPanel, dontHaveTruckText, goShowroomButton, closeButton)
};

}  // namespace game
