// The company's tab with the player's own trucks: steps through them, and leads to upgrades and customization.
//
// game/garage is where trucks are bought, kept and dressed:
//
//   MyTrucksPanel       this class
//   TruckFigures.h      name, bars and measures of a truck
//   TruckUpgrades.h     the six upgrades; the company's trucks use the same lines
//   ShowroomPanel       the trucks for sale; ShowroomPopUps.h buys them, and Showroom.h is their hall
//   customize/          the parts shop; MyTrucksCustomizePanel.h has its map
//   GarageController    the buildings in the cities, with GarageDoor
#pragma once

#include "game/ui/VantPanel.h"
#include "records/player/InventoryTruck.h"

namespace game {

class MyTrucksPanel final : public VantPanel {
    void Enabled() override;

    void SetMyTrucksPanel();
    void Step(const Ref<Button>& arrow, int by);
    Routine ClickBlock(Ref<Button> arrow);
    /// A truck that may drive here becomes the selected one.
    void SetButtonStates();
    void ShowStanding(const InventoryTruck& truck);
    void CheckLeftRightButton();
    void Leave(Event<>& forScreen);
    void ChangeLocation();

    Ref<Button> leftTruckButton, rightTruckButton, myTrucksUpgradeButton, myTrucksCustomizeButton, changeLocationButton;
    Ref<Text> truckTypeText, currentTruckLocationText, positionText;
    Ref<Object> currentTruckParent, truckRegionSelectionParent;
    FIELDS(MyTrucksPanel, leftTruckButton, rightTruckButton, myTrucksUpgradeButton, myTrucksCustomizeButton,
           changeLocationButton, truckTypeText, currentTruckLocationText, positionText, currentTruckParent,
           truckRegionSelectionParent)

    int currentInventoryTruckIndex = 0;
};

}  // namespace game
