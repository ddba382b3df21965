#include "records/rules/UpgradeLevels.h"

#include "records/player/CustomData.h"

namespace records {

namespace {

struct LevelRow {
    std::string_view key;
    int UpgradeLevels::* level;
};

// In the order of UpgradeType.
constexpr LevelRow LevelRows[] = {
    {"EngineLevel", &UpgradeLevels::EngineLevel},
    {"TurboLevel", &UpgradeLevels::TurboLevel},
    {"TireLevel", &UpgradeLevels::TireLevel},
    {"GearboxLevel", &UpgradeLevels::GearboxLevel},
    {"SuspensionLevel", &UpgradeLevels::SuspensionLevel},
    {"FuelTankLevel", &UpgradeLevels::FuelTankLevel},
};

}  // namespace

int& UpgradeLevels::Level(UpgradeType part) { return this->*LevelRows[static_cast<size_t>(part)].level; }

void UpgradeLevels::ReadLevels(const CustomDataMap& customData) {
    for (const LevelRow& row : LevelRows) custom::Read(customData, row.key, this->*row.level);
}

void UpgradeLevels::WriteLevels(CustomDataMap& customData) const {
    for (const LevelRow& row : LevelRows) custom::Write(customData, row.key, this->*row.level);
}

}  // namespace records
