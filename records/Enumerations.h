// The enumerations of the records. A value travels as its name, so names are never respelled; numbers are stored too.
#pragma once

#include "records/Record.h"

namespace records {

// Game state, profile and tutorial
ENUM(ProfileState, None, Login, Create, Tutorial, Done);
ENUM(TutorialState, None, Create, QuickMission, TalentUp, TruckBuy, DailyLogin, Done);
ENUM(GenderType, None, Male, Female);
ENUM(ProfileGameState, None, Selected, InGame);
ENUM(ProfileGameCharacterState, None, InTruck, OnWay);
ENUM(ProfileGameTruckState, None, Running, Overthrown);
ENUM(ProfileGameTrailerState, None, Connected, NotConnected);
ENUM(ProfileMissionStartType, None, Normal, FastTravel, FreeDriveGoMission);
ENUM(AchievementType, None, KingOfOnline, ManOfAction, Veteran, DistanceMaster, ObsessedWithCriminal, Modifier,
     MrMoneybags, Clean, OilRich, Successful, BlueCollar, Showman, Explorer, TruckDriver, TrailerSpecialist, Boss,
     ExperienceMaster, TruckCollector, BusinessMan, LuckyDriver);
ENUM(TalentType, None, RawMaterial, HazardousMaterial, HeavyLift, ConstructionProduct, LuxuryTransportation,
     MilitaryEquipment);
ENUM(NewsState, None, Unread, Read);

// Missions and the world
ENUM(MissionType, None, FreeDrive, QuickMission, CareerMission, OnlineMission, CompanyMission, SpecialMission);
ENUM(FromTargetType, None, FreeDrive, CityToCity, CityToVillage, VillageToCity, Special);
ENUM(TrailerDeliveryType, None, Fast, Close, Full);
ENUM(TimeType, None, RealTime, GameTime);
ENUM(WeatherCondition, None, Sunny, SunnyClear, SunnyCloudy, Cloudy, Rainy, LightRainy, Snowy, SnowyDark, Dusty, Foggy,
     LessFoggy);
ENUM(SpecialRoadType, None, Mountain, Marble, CoalMine, Mine, Frozen, Volcano);
ENUM(StationType, None, Beginner, Easy, Intermediate, Hard, Insane, Impossible);
ENUM(CityPlaceType, None, Garage, Port);
ENUM(RegionType, None, Asia, Africa, NorthAmerica, SouthAmerica, Antarctica, Europe, Australia, FarEast, MiddleEast,
     CentralAmerica);
ENUM(CityType, None, Moscow, Bucharest, Belgrade, Kyiv, Prague, Budapest, Berlin, Odessa, Venice, Minsk, Warsaw, Rome,
     Florence, Milano, Brussels, Amsterdam, London, Calais, Dover, Zurich, Rotterdam, Paris, Bern, Lyon, Madrid,
     Strasbourg, Istanbul, Adana, AddisAbaba, Amman, Ankara, Ashgabat, Asmara, Baghdad, Beirut, Bolu, Cairo, Doha,
     Dubai, Islamabad, Kabul, Khartoum, KuwaitCity, Manama, Mecca, Nevsehir, Riyadh, Tehran, TelAviv, Sivas, Malatya,
     KahramanMaras, Hatay, AbuSimbel, Minya, Atlanta, Boston, Charlotte, FlinFlon, Miami, Montreal, NewYork, Orlando,
     Ottawa, QuebecCity, Regina, StLouis, ThunderBay, Toronto, Washington, Winnipeg, Trois, Rivieres, Dryden);
ENUM(VillageType, None, Edirne, Craiova, Galati, Chernihiv, Babruysk, Vyazma, Subotica, Miskolc, Poznan, Hannover,
     Dresden, Oderzo, Parma, Perugia, Turin, Lausanne, Winterthur, Nancy, Antwerp, Nijmegen, Dunkirk, Auxerre, Valence,
     Zaragoza, Abbeville, Dessie, Mashhad, Kassala, Rutba, Damascus, Sinop, Luxor, AbuDhabi, Lahore, Dongolo, Dammam,
     Dhalm, Hamedan, Djibouti, Herat, Kermanshah, Aswan, Ludhiana, Damghan, Tabriz, Nashville, Columbia, SwanRiver,
     Scranton, Jacksonville, Sudbury, SwiftCurrent, Buffalo, Philadelphia, Richmond, NewHaven, Pittsburg, Cleveland,
     Meridian);
ENUM(CountryType, None, Russia, France, Ukraine, Romania, Serbia, CzechRepublic, Hungary, Germany, Italy, Belarus,
     Poland, Belgium, Holland, England, Switzerland, Spain, Turkey, Syria, Libya, Lebanon, Israel, Jordan, Sweetcorn,
     Eritrea, Sudan, Ethiopia, SaudiArabia, India, Iraq, Iran, Kuwait, Bahrain, Qatar, UAE, Turkmenistan, Afghanistan,
     Pakistan, Egypt, Canada, UnitedStates);

// Traffic offences, ads, rewards and VIP
ENUM(ViolationType, None, RedLight, Accident, HighSpeed, Sleepless, Hunger, Toilet);
ENUM(AdType, None, WatchToEarn, LuckyWheel, DailyLoginReward, Hunger, Sleep, Toilet, Fuel, Tow, LeaveMission,
     MissionComplete, ProPack);
ENUM(AdState, Passed, Rewarded);
ENUM(DailyLoginPrizeType, None, BoostXP, BoostCurrency, BoostRepairKit, BoostDriverDiscount, Truck);
ENUM(VIPPrizeType, Character, Truck, CompanyLogo, CompanyTruck, CompanyDriver, CompanyOffice, Food);
ENUM(SocialMediaType, None, Facebook, Instagram, Twitter, Discord);
ENUM(CurrencyCode, None, CM, DM, TC, RM);  // cash, diamonds, truck coins, real money

// Company, characters and catalogue
ENUM(CompanyDriverClassType, NONE, C, B, A, S, SP);
ENUM(DriverBonusType, None, ExpBonus, SpeedBonus, CompleteBonus, TruckCoinBonus);
ENUM(DriverStatus, NONE, FREE, ROAD);
ENUM(CharacterClassType, None, Common, Rare, Epic, Legendary, Exclusive, Heroic, VIP);
ENUM(CharacterBoostType, None, XPBoost, CurrencyBoost, Lucky, EarnCash, EarnDiamond, EarnOnlineCoin, PenaltyCover);
ENUM(ConsumableType, None, ByConsumeTime, ByAvailability, ConsumeAndAvailability);
ENUM(PaintType, None, Solid, Matte, Metallic);
ENUM(TruckCompanyType, None, Cad, CNTC, Global, Jcm, Keyworth, Nyundai, Parkerbilt, PasificOcean, Sacania, Sheep, Voldo,
     Walkswagen, YanCheng, Zercedes, Dap, Yveco, Mam, Renolt, Tord, WestenStar, Frightline);
ENUM(UpgradeType, Engine, Turbo, Tire, Gearbox, Suspension, FuelTank);

// Settings and platform
ENUM(QualityType, Low, Normal, High, Ultra);
ENUM(OnOffType, On, Off);  // On is 0
ENUM(SpeedUnit, KM, MPH);
ENUM(GearShifting, Auto, Manuel);
ENUM(FPSType, Low, Normal, Optimized);
ENUM(ControlType, Steering, Tilt, Arrows);
ENUM(DeviceType, None, Editor, Android, Apple);
ENUM(AzureFunctionErrorType, NONE, UNKNOW, NULL_ERROR, SESSION_ERROR, NOT_ALLOWED);

}  // namespace records
