// The facilities at the roadside, as the sensors and screens that deal with them find them.
#pragma once

#include "engine/object/Object.h"
#include "records/catalogue/Places.h"

namespace game {

/// Where the driver stands to fill up.
class FuelPumpArea final : public Component {
public:
    Ref<Object> fuelPump;  // the nozzle
    FIELDS(FuelPumpArea, fuelPump)
};

/// Places a figure that waits for a lift.
class HitchHikerArea final : public Component {
public:
    /// Reads `id` from the figure's place in the list.
    void Set();

    Ref<Object> personTransform;  // where the figure stands
    FIELDS(HitchHikerArea, personTransform)

    std::string hitchHikingPerson;  // the template of the figure
    int id = 0;                     // the figure's, from 1; 0 where there are none

private:
    void Created() override;
    bool IsInSight() const;
};

/// Shrinks away where it would hang right before the eye, or between that and what it follows.
class HangingSign final : public Component {
    void FrameEnd() override;
};

class RestAreaIcon final : public Component {
public:
    Ref<Object> restIcon;
    FIELDS(RestAreaIcon, restIcon)

private:
    void Enabled() override;
};

/// The ferry of a port. Its two triggers lie below it.
class RoroShip final : public Component {
public:
    Ref<Object> shipAnimation;  // the ramp, which turns about its x
    Ref<Object> insideTrigger;
    CityType CityName = CityType::None;
    FIELDS(RoroShip, shipAnimation, insideTrigger, CityName)

private:
    void Enabled() override;
    void TurnRamp(float degrees, float delay);
};

}  // namespace game
