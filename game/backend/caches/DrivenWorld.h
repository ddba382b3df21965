// What the player's records take from the world that they drive in.
#pragma once

#include "records/Values.h"
#include "records/catalogue/Places.h"
#include "records/player/InventoryTruck.h"

namespace game {

/// A journey's way decides where in a city driver, truck and trailer are set down.
enum class Journey { Free, Paid, Tow };

class DrivenWorld {
public:
    /// Null in a game without a world.
    static inline const DrivenWorld* present = nullptr;

    /// None if the city lacks the points.
    virtual std::optional<RigPlace> ArrivalIn(CityType city, Journey journey) const = 0;
    virtual SerializeVector2Int PresentCell() const = 0;
    /// Whichever has been selected meanwhile. Null for a lent one, and outside a drive.
    virtual Shared<InventoryTruck> DrivenTruck() const = 0;

protected:
    DrivenWorld() { present = this; }
    ~DrivenWorld() {
        if (present == this) present = nullptr;
    }
};

}  // namespace game
