// The missions on offer, to the player and to the company's drivers.
#pragma once

#include "records/Values.h"
#include "records/catalogue/Places.h"
#include "records/player/MissionKinds.h"
#include "records/rules/WeatherCondition.h"

namespace records {

/// One offer. Screens, caches and the selection share the same object.
struct MissionData {
    String MissionId = "";
    String TruckItemId = "";  // truck model to drive, where the mission fixes one
    String TrailerItemId = "";
    String TrailerCompanyId = "";
    records::FromTargetType FromTargetType = FromTargetType::None;
    CityType FromCity = CityType::None;
    CityType TargetCity = CityType::None;
    VillageType FromVillage = VillageType::None;
    VillageType TargetVillage = VillageType::None;
    records::SpecialRoadType SpecialRoadType = SpecialRoadType::None;
    StationType FromStationType = StationType::None;
    StationType TargetStationType = StationType::None;
    records::CityPlaceType CityPlaceType = CityPlaceType::None;
    int DistanceMeter = 0;  // of the route, as shown
    Shared<MissionTimeData> missionTimeData = New<MissionTimeData>();
    records::WeatherCondition WeatherCondition = WeatherCondition::None;
    FIELDS(MissionData, MissionId, TruckItemId, TrailerItemId, TrailerCompanyId, FromTargetType, FromCity, TargetCity,
           FromVillage, TargetVillage, SpecialRoadType, FromStationType, TargetStationType, CityPlaceType,
           DistanceMeter, missionTimeData, WeatherCondition)
};

struct ProfileQuickMission {
    records::MissionType MissionType = MissionType::QuickMission;
    List<Shared<MissionData>> quickMissionList;
    FIELDS(ProfileQuickMission, MissionType, quickMissionList)
};

struct ProfileCareerMission {
    records::MissionType MissionType = MissionType::CareerMission;
    List<Shared<MissionData>> careerMissionList;
    FIELDS(ProfileCareerMission, MissionType, careerMissionList)
};

struct ProfileSpecialMission {
    records::MissionType MissionType = MissionType::SpecialMission;
    List<Shared<MissionData>> specialMissionList;
    FIELDS(ProfileSpecialMission, MissionType, specialMissionList)
};

struct CompanyMission {
    records::MissionType MissionType = MissionType::CompanyMission;
    List<Shared<MissionData>> companyDriverMissionList;
    FIELDS(CompanyMission, MissionType, companyDriverMissionList)
};

}  // namespace records
