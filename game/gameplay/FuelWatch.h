// Judges the fuel in the player's truck, and with it whether the truck may move. The backend does the burning.
#pragma once

#include "records/catalogue/Catalogue.h"
#include "records/player/InventoryTruck.h"

namespace game {

class FuelWatch {
public:
    bool CanTruckMove() const { return _canTruckMove; }

    /// Looks the model up among the player's trucks and in the catalogue, and forgets the last truck's state.
    void WatchFuelOf(std::string_view truckItemId);
    /// Announces an empty, low or normal tank, if the level has changed. Only in a drive.
    void OnFuel();
    /// The same, whether it has changed or not.
    void JudgeFuelAnew();

    Shared<InventoryTruck> inventoryTruck;  // null for a lent one
    Shared<EconomyTruck> economyTruck;
    int FuelTankSize = 0;  // litres; 0 before the first drive
    bool _canTruckMove = false;

private:
    std::optional<float> lastFuelRatePercent;
};

}  // namespace game
