// Where each city lies and where a drive begins in it: the baked asset "world/cities".
#pragma once

#include "game/records/Values.h"

namespace records {

struct CityPoints {
    CityType cityType = CityType::None;
    SerializeVector2Int mapPart;
    SpawnPointData start;
    SpawnPointReference firstJobTruck;
    FIELDS(CityPoints, cityType, mapPart, start, firstJobTruck)
};

}  // namespace records
