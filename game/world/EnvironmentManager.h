// Draws the weather for a city, by the odds of its region.
#pragma once

#include "game/core/Manager.h"
#include "game/records/Enumerations.h"

namespace game {

class EnvironmentManager final : public ManagerOf<EnvironmentManager> {
public:
    /// Never None. A city without a region has the odds of the temperate lands.
    static WeatherCondition GetRandomWeatherCondition(CityType cityType);
};

}  // namespace game
