// The facilities at the roadside, as the sensors and screens that deal with them find them.
#pragma once

#include "engine/object/Object.h"
#include "game/records/Enumerations.h"

namespace game {

/// Where the driver stands to fill up.
class FuelPumpArea final : public Component {
public:
    Ref<Object> fuelPump;  // the nozzle
    FIELDS(FuelPumpArea, fuelPump)
};

class HitchHikerArea final : public Component {
public:
    Ref<Object> personTransform;  // where the figure stands
    FIELDS(HitchHikerArea, personTransform)
};

class RestAreaIcon final : public Component {
public:
    Ref<Object> restIcon;
    FIELDS(RestAreaIcon, restIcon)
};

/// The ferry of a port. Its two triggers lie below it.
class RoroShip final : public Component {
public:
    Ref<Object> shipAnimation;  // the ramp, which turns about its x
    Ref<Object> insideTrigger;
    CityType CityName = CityType::None;
    FIELDS(RoroShip, shipAnimation, insideTrigger, CityName)
};

}  // namespace game
