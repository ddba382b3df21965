// What the managers know of each place: its cell, and the points of its missions and facilities.
//
// A manager whose lists are left empty fills them from the baked map. Points are objects below the manager, in the
// frame of their cell. The first of each list is the standard one.
#pragma once

#include "engine/object/Object.h"
#include "records/Values.h"
#include "records/catalogue/Places.h"

namespace game {

using PointList = std::vector<Ref<Object>>;

struct CityReference {
    CityType cityType = CityType::None;
    SerializeVector2Int mapPart;
    FIELDS(CityReference, cityType, mapPart)
};

struct VillageReference {
    VillageType villageType = VillageType::None;
    SerializeVector2Int mapPart;
    FIELDS(VillageReference, villageType, mapPart)
};

struct SpecialReference {
    SpecialRoadType specialType = SpecialRoadType::None;
    SerializeVector2Int mapPart;
    FIELDS(SpecialReference, specialType, mapPart)
};

/// The record of that place in one of the managers' lists; null if there is none.
template <class Reference, class Place>
const Reference* FindPlace(const std::vector<Reference>& references, Place Reference::* field, Place place) {
    const auto found = std::ranges::find(references, place, field);
    return found == references.end() ? nullptr : &*found;
}

struct MissionPoints {
    PointList characterSpawnPointList, truckSpawnPointList, trailerSpawnPointList;
    PointList trailerTriggerDropPointList;
    PointList trailerDropPointList;        // parking is skipped
    PointList trailerMediumDropPointList;  // perpendicular parking
    PointList trailerHardDropPointList;    // reverse parking
    FIELDS(MissionPoints, characterSpawnPointList, truckSpawnPointList, trailerSpawnPointList,
           trailerTriggerDropPointList, trailerDropPointList, trailerMediumDropPointList, trailerHardDropPointList)
};

struct CityMissionReference : MissionPoints {
    CityType cityType = CityType::None;
    PointList tutorialTruckSpawnPointList, tutorialDropPointList;
    // Only in a city with a port.
    PointList characterPortSpawnPointList, truckPortSpawnPointList, trailerPortSpawnPointList;
    PointList trailerPortTriggerDropPointList, trailerPortDropPointList;
    PointList trailerPortMediumDropPointList, trailerPortHardDropPointList;
    Ref<Object> RoroSpawnPoint;
    MORE_FIELDS(CityMissionReference, MissionPoints, cityType, tutorialTruckSpawnPointList, tutorialDropPointList,
                characterPortSpawnPointList, truckPortSpawnPointList, trailerPortSpawnPointList,
                trailerPortTriggerDropPointList, trailerPortDropPointList, trailerPortMediumDropPointList,
                trailerPortHardDropPointList, RoroSpawnPoint)
};

struct VillageMissionReference : MissionPoints {
    VillageType villageType = VillageType::None;
    PointList tutorialDropPointList;
    MORE_FIELDS(VillageMissionReference, MissionPoints, villageType, tutorialDropPointList)
};

/// Each list has one point for each station.
struct SpecialMissionReference : MissionPoints {
    SpecialRoadType roadType = SpecialRoadType::None;
    MORE_FIELDS(SpecialMissionReference, MissionPoints, roadType)
};

struct FacilityPoints {
    PointList fuelSpawnPointList, fuelPumpAreaList;  // pump i belongs to station i
    PointList restAreaSpawnPointList, foodAreaSpawnPointList, toiletAreaSpawnPointList, washAreaList;
    PointList hitchhikerAreaList, policeDepartmentAreaList, fastTravelAreaList, jobTravelAreaList;
    Ref<Object> cargoEnter;
    FIELDS(FacilityPoints, fuelSpawnPointList, fuelPumpAreaList, restAreaSpawnPointList, foodAreaSpawnPointList,
           toiletAreaSpawnPointList, washAreaList, hitchhikerAreaList, policeDepartmentAreaList, fastTravelAreaList,
           jobTravelAreaList, cargoEnter)
};

struct CityEnvironmentReference : FacilityPoints {
    CityType cityType = CityType::None;
    Ref<Object> cargoPortEnter;
    MORE_FIELDS(CityEnvironmentReference, FacilityPoints, cityType, cargoPortEnter)
};

struct VillageEnvironmentReference : FacilityPoints {
    VillageType villageType = VillageType::None;
    MORE_FIELDS(VillageEnvironmentReference, FacilityPoints, villageType)
};

/// A service area in the open country.
struct OtherSpawnPointEnvironmentReference : FacilityPoints {
    SerializeVector2Int gridIndex;
    MORE_FIELDS(OtherSpawnPointEnvironmentReference, FacilityPoints, gridIndex)
};

struct SpecialRoadEnvironmentReference {
    SpecialRoadType roadType = SpecialRoadType::None;
    Ref<Object> cargoEnter;
    FIELDS(SpecialRoadEnvironmentReference, roadType, cargoEnter)
};

}  // namespace game
