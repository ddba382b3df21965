// Title data about the world: places, trailers, trucks, needs, the day, versions and mission pay.
#pragma once

#include "records/Values.h"
#include "records/catalogue/Places.h"
#include "records/player/Progress.h"

namespace records {

/// Key "AllCityData".
struct ContentAllCity {
    List<CityType> cityTypeList;
    FIELDS(ContentAllCity, cityTypeList)
};

/// Key "AllVillageData".
struct ContentAllVillage {
    List<VillageType> cityTypeList;
    FIELDS(ContentAllVillage, cityTypeList)
};

struct CountryCity {
    records::CityType CityType = CityType::None;
    records::CountryType CountryType = CountryType::None;
    FIELDS(CountryCity, CityType, CountryType)
};

struct RegionCity {
    records::CityType CityType = CityType::None;
    records::RegionType RegionType = RegionType::None;
    FIELDS(RegionCity, CityType, RegionType)
};

/// Key "CityData".
struct ContentCityData {
    List<Shared<CountryCity>> countryCityList;
    List<Shared<RegionCity>> regionCityList;
    FIELDS(ContentCityData, countryCityList, regionCityList)

    CountryType CountryOf(CityType city) const;
    RegionType RegionOf(CityType city) const;
};

struct VillageCity {
    VillageType villageCity = VillageType::None;
    CityType city = CityType::None;
    FIELDS(VillageCity, villageCity, city)
};

struct ContentVillageCityOld {
    List<Shared<VillageCity>> villageCityList;
    FIELDS(ContentVillageCityOld, villageCityList)
};

struct VillageDistanceOld {
    CityType FromCity = CityType::None;
    VillageType TargetVillage = VillageType::None;
    int Distance = 0;
    FIELDS(VillageDistanceOld, FromCity, TargetVillage, Distance)
};

struct ContentVillageDistanceOld {
    List<Shared<VillageDistanceOld>> villageDistanceList;
    FIELDS(ContentVillageDistanceOld, villageDistanceList)
};

struct TrailerItem {
    String ItemId = "";
    TalentType talentType = TalentType::None;
    int TalentLevel = 1;
    int Weight = 0;
    FIELDS(TrailerItem, ItemId, talentType, TalentLevel, Weight)
};

/// Key "TrailerData".
struct ContentTrailer {
    List<Shared<TrailerItem>> trailerItemList;
    FIELDS(ContentTrailer, trailerItemList)
};

struct TruckSpecData {
    int Wheelbase = 0;
    int Transmission = 0;
    String Axles = "";
    int Lenght = 0;
    int Height = 0;
    int Width = 0;
    String MadeIn = "";
    FIELDS(TruckSpecData, Wheelbase, Transmission, Axles, Lenght, Height, Width, MadeIn)
};

struct TruckSpec {
    String TruckItemId = "";
    Shared<records::TruckSpecData> TruckSpecData = New<records::TruckSpecData>();
    FIELDS(TruckSpec, TruckItemId, TruckSpecData)
};

/// Key "TruckSpec".
struct ContentTruckSpec {
    List<Shared<TruckSpec>> truckSpecList;
    FIELDS(ContentTruckSpec, truckSpecList)
};

/// Key "GamePlayData". Needs and dirt grow by their rate and are full at their Maks value.
struct ContentGamePlay {
    float AutoSaveTimeSec = 0;
    float HungerRatePerMinute = 0;
    float SleepRatePerMinute = 0;
    float ToiletRatePerMinute = 0;
    float DirtRatePerMinute = 0;
    float MaksHungerRate = 0;
    float MaksSleepRate = 0;
    float MaksToiletRate = 0;
    float MaksDirtRate = 0;
    float MissionCancelMultiplier = 0;
    float LiterForMeter = 0;
    FIELDS(ContentGamePlay, AutoSaveTimeSec, HungerRatePerMinute, SleepRatePerMinute, ToiletRatePerMinute,
           DirtRatePerMinute, MaksHungerRate, MaksSleepRate, MaksToiletRate, MaksDirtRate, MissionCancelMultiplier,
           LiterForMeter)
};

/// Key "TimeData". The length of a game day is in real minutes.
struct ContentTimeData {
    float DayLengthInMinutes = 0;
    float SunsetTime = 0;
    float SunriseTime = 0;
    FIELDS(ContentTimeData, DayLengthInMinutes, SunsetTime, SunriseTime)
};

struct VersionCode {
    int Major = 0;
    int Minor = 0;
    int SubMinor = 0;
    FIELDS(VersionCode, Major, Minor, SubMinor)
};

ENUM(DeviceType, None, Editor, Android, Apple);

struct VersionData {
    records::DeviceType DeviceType = DeviceType::None;
    Shared<VersionCode> lastForceVersion = New<VersionCode>();  // an installed app older than this must update
    Shared<VersionCode> lastOptionalVersion = New<VersionCode>();
    FIELDS(VersionData, DeviceType, lastForceVersion, lastOptionalVersion)
};

/// Key "VersionData".
struct ContentVersion {
    Shared<VersionData> editorVersionData = New<VersionData>(DeviceType::Editor);
    Shared<VersionData> androidVersionData = New<VersionData>(DeviceType::Android);
    Shared<VersionData> appleVersionData = New<VersionData>(DeviceType::Apple);
    FIELDS(ContentVersion, editorVersionData, androidVersionData, appleVersionData)
};

struct MissionCurrency {
    records::CurrencyCode CurrencyCode = CurrencyCode::None;
    float CurrencyMultiplier = 0;  // currency factor applied to the mission distance in metres
    FIELDS(MissionCurrency, CurrencyCode, CurrencyMultiplier)
};

struct MissionRule {
    int MinLevel = 0;  // lower end of a player-level band
    int MaxLevel = 0;
    int MaxDistance = 0;
    FIELDS(MissionRule, MinLevel, MaxLevel, MaxDistance)
};

struct SpecialMissionRule {
    String Type;
    int MinLevel = 0;
    FIELDS(SpecialMissionRule, Type, MinLevel)
};

/// Key "MissionRuleData".
struct ContentMissionRule {
    List<Shared<MissionCurrency>> quickMissionCurrencyList;
    List<Shared<MissionCurrency>> careerMissionCurrencyList;
    List<Shared<MissionCurrency>> specialMissionCurrencyList;
    List<Shared<MissionCurrency>> onlineMissionCurrencyList;
    List<Shared<MissionCurrency>> companyMissionCurrencyList;
    List<Shared<MissionRule>> quickMissionRuleList;
    List<Shared<MissionRule>> careerMissionRuleList;
    List<Shared<MissionRule>> onlineMissionRuleList;
    List<Shared<MissionRule>> companyMissionRuleList;
    List<Shared<SpecialMissionRule>> specialMissionRuleList;
    FIELDS(ContentMissionRule, quickMissionCurrencyList, careerMissionCurrencyList, specialMissionCurrencyList,
           onlineMissionCurrencyList, companyMissionCurrencyList, quickMissionRuleList, careerMissionRuleList,
           onlineMissionRuleList, companyMissionRuleList, specialMissionRuleList)
};

/// Key "ExploredMapRule".
struct ContentExploredMapRule {
    int MaxExploredGrid = 0;
    int MaxExploredArea = 0;
    FIELDS(ContentExploredMapRule, MaxExploredGrid, MaxExploredArea)

    float GetTotalExploredArea() const { return static_cast<float>(MaxExploredGrid * MaxExploredArea); }
};

}  // namespace records
