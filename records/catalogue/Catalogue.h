// The catalogue besides truck parts: trucks, characters, the company, boosts, services and money.
#pragma once

#include "records/catalogue/ContentRules.h"
#include "records/catalogue/EconomyRecord.h"
#include "records/catalogue/Places.h"

namespace records {

// ENUM types have a text form through NameOf and ParseEnum, so renaming an entry changes its text
// as well.
ENUM(TruckCompanyType, None, Cad, CNTC, Global, Jcm, Keyworth, Nyundai, Parkerbilt, PasificOcean, Sacania, Sheep, Voldo,
     Walkswagen, YanCheng, Zercedes, Dap, Yveco, Mam, Renolt, Tord, WestenStar, Frightline);

/// A truck model: the item ids of its default parts and its figures before any upgrade.
struct EconomyTruckData {
    // Only paint, the eight rim pieces, window tint and horn have a default here. The accessory,
    // bar, yellow light, body kit and vinyl slots of TruckDataResponse get none from this record.
    String PaintId = "";
    String FrontLineId = "";
    String FrontCoverId = "";
    String FrontHubId = "";
    String FrontNutId = "";
    String BackLineId = "";
    String BackCoverId = "";
    String BackHubId = "";
    String BackNutId = "";
    String WindowTintId = "";
    String HornId = "";
    // Torque, comfort and tank are the figures at level 0. TruckUpgradeRule::Upgraded works out
    // the higher levels from them, so an upgraded figure must not be stored here, or it would be
    // scaled twice.
    int Torque = 0;
    int Comfort = 0;
    // With a fuel tank multiple of 1.5, a tank of 400 litres becomes 600 at level 1 and 900 at
    // level 2.
    int FuelTank = 0;            // litres
    // Joins two separate catalogue entries: the company truck is an EconomyCompanyTruck record,
    // whose data type is NoData and not this one.
    String CompanyTruckId = "";  // item id of the same model as a company truck
    TruckCompanyType CompanyType = TruckCompanyType::None;
    List<RegionType> RegionTypeList;
    FIELDS(EconomyTruckData, PaintId, FrontLineId, FrontCoverId, FrontHubId, FrontNutId, BackLineId, BackCoverId,
           BackHubId, BackNutId, WindowTintId, HornId, Torque, Comfort, FuelTank, CompanyTruckId, CompanyType,
           RegionTypeList)
};

struct EconomyCharacterData {
    CharacterClassType ClassType = CharacterClassType::None;
    // CharacterSkill comes from ContentRules.h and pairs one boost type with its value, so a
    // character with several effects needs an entry for each.
    List<Shared<CharacterSkill>> skillList;
    FIELDS(EconomyCharacterData, ClassType, skillList)
};

struct EconomyCompanyDriverData {
    // The type is written with its namespace because the member has the same name, which hides the
    // type inside the struct. The initializer still finds the enum, as a name before "::" is
    // looked up among types and namespaces only.
    records::GenderType GenderType = GenderType::None;
    int Age = 0;
    // Each new record gets a wage object of its own, so the wage of a default record can be read
    // without a null check.
    Shared<VantCurrency> Wage = New<VantCurrency>();
    // The empty value of this enum is spelt NONE, unlike the None of GenderType.
    records::CompanyDriverClassType CompanyDriverClassType = CompanyDriverClassType::NONE;
    FIELDS(EconomyCompanyDriverData, GenderType, Age, Wage, CompanyDriverClassType)
};

struct EconomyCompanyOfficeData {
    // The default is a real city, so an office whose city was left unset can't be told from one in
    // Istanbul.
    CityType cityType = CityType::Istanbul;
    FIELDS(EconomyCompanyOfficeData, cityType)
};

struct EconomyBoostXPData {
    float XPBonus = 0;      // like every bonus a fraction: 0.1 is 10 %
    int RemainingTime = 0;  // minutes
    FIELDS(EconomyBoostXPData, XPBonus, RemainingTime)
};

// The data names no currency, so which balances the bonus applies to is up to the code that reads
// it.
struct EconomyBoostCurrencyData {
    float CurrencyBonus = 0;
    int RemainingTime = 0;  // minutes
    FIELDS(EconomyBoostCurrencyData, CurrencyBonus, RemainingTime)
};

// Unlike the XP and currency boosts this one has no RemainingTime, so the record itself sets no
// time limit.
struct EconomyBoostRepairKitData {
    float RepairKitBonus = 0;
    FIELDS(EconomyBoostRepairKitData, RepairKitBonus)
};

struct EconomyBoostDriverDiscountData {
    float DriverDiscountBonus = 0;
    FIELDS(EconomyBoostDriverDiscountData, DriverDiscountBonus)
};

struct EconomyExperiencePointData {
    // This is a float while LevelRule counts experience in int, so code that brings the two
    // together has to settle the rounding.
    float ExperiencePoint = 0;
    FIELDS(EconomyExperiencePointData, ExperiencePoint)
};

struct EconomyRegionTicketData {
    records::RegionType RegionType = RegionType::None;
    FIELDS(EconomyRegionTicketData, RegionType)
};

// Tow and fast travel are aliases of this type, so an overload or specialisation on the data type
// can't tell the three apart. Only their record types differ, and a field added here appears in
// all three.
struct EconomyFuelData {
    int Liter = 0;  // what the sale price buys
    FIELDS(EconomyFuelData, Liter)
};

using EconomyTowData = EconomyFuelData;
using EconomyFastTravelData = EconomyFuelData;

struct EconomyFoodData {
    float SatietyRate = 0;
    FIELDS(EconomyFoodData, SatietyRate)
};

// Cash, diamonds and truck coins share this type too. The amount says nothing of the kind of
// money, which follows from the record that holds it.
struct EconomyCashData {
    uint32_t Amount = 0;
    FIELDS(EconomyCashData, Amount)
};

using EconomyDiamondData = EconomyCashData;
using EconomyTruckCoinData = EconomyCashData;

using EconomyCompanyTruckData = NoData;
using EconomyCompanyLogoData = NoData;
using EconomyNoAdsData = NoData;
using EconomyResetTalentData = NoData;
using EconomyLuckySpinData = NoData;
using EconomyWashData = NoData;
using EconomyHungerData = NoData;
using EconomySleepData = NoData;
using EconomyToiletData = NoData;

// The records come last because they name the data types above. Cash, diamond and truck coin pass
// IEconomyItem where the others pass EconomyRecord. Hunger, sleep and toilet share TowName with
// the tow service. The last argument of those three and of the region ticket starts with a capital
// E, so its spelling can't be derived from the other lines.
CATALOGUE_RECORD(EconomyTruck, EconomyRecord, TruckName, EconomyTruckData, economyTruckData)
CATALOGUE_RECORD(EconomyCharacter, EconomyRecord, CharacterName, EconomyCharacterData, economyCharacterData)
CATALOGUE_RECORD(EconomyCompanyDriver, EconomyRecord, CompanyDriverName, EconomyCompanyDriverData,
                 economyCompanyDriverData)
CATALOGUE_RECORD(EconomyCompanyOffice, EconomyRecord, CompanyOfficeName, EconomyCompanyOfficeData,
                 economyCompanyOfficeData)
CATALOGUE_RECORD(EconomyCompanyTruck, EconomyRecord, CompanyTruckName, EconomyCompanyTruckData, economyCompanyTruckData)
CATALOGUE_RECORD(EconomyCompanyLogo, EconomyRecord, CompanyLogoName, EconomyCompanyLogoData, economyCompanyLogoData)
CATALOGUE_RECORD(EconomyBoostXP, EconomyRecord, BoostXPName, EconomyBoostXPData, economyBoostXPData)
CATALOGUE_RECORD(EconomyBoostCurrency, EconomyRecord, BoostCurrencyName, EconomyBoostCurrencyData,
                 economyBoostCurrencyData)
CATALOGUE_RECORD(EconomyBoostRepairKit, EconomyRecord, BoostRepairKitName, EconomyBoostRepairKitData,
                 economyBoostRepairKitData)
CATALOGUE_RECORD(EconomyBoostDriverDiscount, EconomyRecord, BoostDriverDiscountName, EconomyBoostDriverDiscountData,
                 economyBoostDriverDiscountData)
CATALOGUE_RECORD(EconomyExperiencePoint, EconomyRecord, ExperiencePointName, EconomyExperiencePointData,
                 economyExperiencePointData)
CATALOGUE_RECORD(EconomyNoAds, EconomyRecord, BoostNoAdsName, EconomyNoAdsData, economyNoAdsData)
CATALOGUE_RECORD(EconomyResetTalent, EconomyRecord, BoostResetTalentName, EconomyResetTalentData,
                 economyResetTalentData)
CATALOGUE_RECORD(EconomyRegionTicket, EconomyRecord, RegionTicketName, EconomyRegionTicketData, EconomyRegionTicketData)
CATALOGUE_RECORD(EconomyLuckySpin, EconomyRecord, LuckySpinName, EconomyLuckySpinData, economyLuckySpinData)
CATALOGUE_RECORD(EconomyFuel, EconomyRecord, FuelName, EconomyFuelData, economyFuelData)
CATALOGUE_RECORD(EconomyFood, EconomyRecord, FoodName, EconomyFoodData, economyFoodData)
CATALOGUE_RECORD(EconomyWash, EconomyRecord, WashName, EconomyWashData, economyWashData)
CATALOGUE_RECORD(EconomyTow, EconomyRecord, TowName, EconomyTowData, economyTowData)
CATALOGUE_RECORD(EconomyFastTravel, EconomyRecord, FastTravelName, EconomyFastTravelData, economyFastTravelData)
CATALOGUE_RECORD(EconomyHunger, EconomyRecord, TowName, EconomyHungerData, EconomyHungerData)
CATALOGUE_RECORD(EconomySleep, EconomyRecord, TowName, EconomySleepData, EconomySleepData)
CATALOGUE_RECORD(EconomyToilet, EconomyRecord, TowName, EconomyToiletData, EconomyToiletData)
CATALOGUE_RECORD(EconomyCash, IEconomyItem, CashName, EconomyCashData, economyCashData)
CATALOGUE_RECORD(EconomyDiamond, IEconomyItem, DiamondName, EconomyDiamondData, economyDiamondData)
CATALOGUE_RECORD(EconomyTruckCoin, IEconomyItem, TruckCoinName, EconomyTruckCoinData, economyTruckCoinData)

}  // namespace records
