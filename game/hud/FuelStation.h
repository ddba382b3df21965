// A filling station, as the truck and the driver that stand at it know it.
#pragma once

#include "engine/object/Object.h"
#include "game/records/Record.h"

namespace game {

class FuelStation final : public Component {
public:
    Ref<Object> onlyPump;
    Ref<Object> fuelGiveTransform;  // where the nozzle is taken
    Ref<Object> gasIcon;
    FIELDS(FuelStation, onlyPump, fuelGiveTransform, gasIcon)
};

}  // namespace game
