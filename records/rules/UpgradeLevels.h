// How far the six parts of a truck, the player's or the company's, have been upgraded.
#pragma once

#include "records/player/Item.h"

namespace records {

ENUM(UpgradeType, Engine, Turbo, Tire, Gearbox, Suspension, FuelTank);

struct UpgradeLevels {
    int EngineLevel = 0;
    int TurboLevel = 0;
    int TireLevel = 0;
    int GearboxLevel = 0;
    int SuspensionLevel = 0;
    int FuelTankLevel = 0;

    int& Level(UpgradeType part);
    int Level(UpgradeType part) const { return const_cast<UpgradeLevels*>(this)->Level(part); }

protected:
    void ReadLevels(const CustomDataMap& customData);
    void WriteLevels(CustomDataMap& customData) const;
};

}  // namespace records
