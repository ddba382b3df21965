// What a driver gains by driving.
#pragma once

#include "records/Record.h"

namespace records {

ENUM(AchievementType, None, KingOfOnline, ManOfAction, Veteran, DistanceMaster, ObsessedWithCriminal, Modifier,
     MrMoneybags, Clean, OilRich, Successful, BlueCollar, Showman, Explorer, TruckDriver, TrailerSpecialist, Boss,
     ExperienceMaster, TruckCollector, BusinessMan, LuckyDriver);
ENUM(TalentType, None, RawMaterial, HazardousMaterial, HeavyLift, ConstructionProduct, LuxuryTransportation,
     MilitaryEquipment);

}  // namespace records
