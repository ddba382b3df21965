// What a scene file may note about a garage. None of them does anything.
#pragma once

#include "engine/object/Object.h"
#include "game/records/Record.h"

namespace game {

class GarageShowHideTrigger final : public Component {
public:
    std::vector<Ref<Object>> garage;
    FIELDS(GarageShowHideTrigger, garage)
};

class GarageObjectKeeper final : public Component {
public:
    Ref<Object> carPositionsGarage, carPositionsGarage2, garageOne, garageTwo, garageCameraCenter;
    FIELDS(GarageObjectKeeper, carPositionsGarage, carPositionsGarage2, garageOne, garageTwo, garageCameraCenter)
};

class MainGarageButtonProperties final : public Component {
public:
    std::string buttonName;
    FIELDS(MainGarageButtonProperties, buttonName)
};

}  // namespace game
