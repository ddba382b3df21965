// The weathers. Weathers.h beside it has their rules.
#pragma once

#include "records/Record.h"

namespace records {

ENUM(WeatherCondition, None, Sunny, SunnyClear, SunnyCloudy, Cloudy, Rainy, LightRainy, Snowy, SnowyDark, Dusty, Foggy,
     LessFoggy);

}  // namespace records
