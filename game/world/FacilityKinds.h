// What stands in towns and service areas for any driver who passes.
#pragma once

#include "game/world/PlaceReferences.h"

namespace game {

struct FacilityKind {
    const char* list;                    // of its places, in the map's data, and
    PointList FacilityPoints::* points;  // in a loaded cell
    const char* area;                    // the template that is put there
    const char* marker;                  // on the map
};

inline constexpr FacilityKind FacilityKinds[] = {
    {"restAreaSpawnPointList", &FacilityPoints::restAreaSpawnPointList, "RestArea", "restObj"},
    {"washAreaList", &FacilityPoints::washAreaList, "WashArea", "washObj"},
    {"toiletAreaSpawnPointList", &FacilityPoints::toiletAreaSpawnPointList, "ToiletArea", "toiletObj"},
    {"foodAreaSpawnPointList", &FacilityPoints::foodAreaSpawnPointList, "MarketArea", "foodObj"},
};

}  // namespace game
