// The keys of the miniature world.
#pragma once

namespace content::minimap {

/// One child for each far city, in the order of OtherCities and named as it is shown.
inline constexpr const char* OtherCitiesKey = "map/otherCities";

}  // namespace content::minimap
