#include "game/backend/caches/TruckPerformance.h"

#include "game/backend/caches/PF_Inventory.h"
#include "game/economy/PF_Content.h"
#include "game/economy/PF_Economy.h"

namespace game {
namespace {

std::string InWords(std::string_view figure, std::string_view unitKey) {
    return Concat(figure, " ", Service<Texts>().GetOrBlank(unitKey));
}

}  // namespace

void TruckPerformance::GetPerformanceValues(std::string_view itemInstanceId) {
    const auto truck = FindInstance(GetPfInventory().truckList, itemInstanceId);
    const auto model = truck ? FindItem(GetPfEconomy().truckList, truck->ItemId) : nullptr;
    if (model) Compute(*model->economyTruckData, *truck->inventoryTruckData, *GetPfContent().truckUpgradeRule);
}

void TruckPerformance::Compute(const EconomyTruckData& model, const UpgradeLevels& levels,
                               const TruckUpgradeRule& rule) {
    const auto plus = [&](UpgradeType part, int base) { return rule.Upgraded(part, base, levels.Level(part)) - base; };
    engineLevelPlus = plus(UpgradeType::Engine, model.Torque);
    turboLevelPlus = plus(UpgradeType::Turbo, model.Torque);
    gearboxLevelPlus = plus(UpgradeType::Gearbox, model.Torque);
    tireLevelPlus = plus(UpgradeType::Tire, model.Comfort);
    suspensionLevelPlus = plus(UpgradeType::Suspension, model.Comfort);
    fuelTankLevelPlus = plus(UpgradeType::FuelTank, model.FuelTank);

    tireLevel = levels.TireLevel;
    gearLevel = levels.GearboxLevel;
    suspensionLevel = levels.SuspensionLevel;

    constexpr float SpeedPerLevel = 5;
    torque = model.Torque + engineLevelPlus + turboLevelPlus + gearboxLevelPlus;
    fuelTank = model.FuelTank + fuelTankLevelPlus;
    comfort = model.Comfort + tireLevelPlus + suspensionLevelPlus;
    speed = SpeedPerLevel * static_cast<float>(levels.EngineLevel + levels.TurboLevel + levels.GearboxLevel);
}

int TruckPerformance::Horsepower() const {
    constexpr int TorquePerHorsepower = 20;
    return torque / TorquePerHorsepower;
}

void TruckPerformance::UpdatePerformanceBars(TextTarget& torqueText, TextTarget& fuelTankText,
                                             TextTarget& comfortText) const {
    torqueText.ShowText(InWords(Concat(Horsepower()), "unit_HP"));
    fuelTankText.ShowText(InWords(Concat(fuelTank), "unit_L"));
    comfortText.ShowText(Concat(comfort));
}

std::string TruckPerformance::GainOver(const TruckPerformance& before) const {
    // The mark keeps the sign before the digits among letters from right to left.
    const std::string_view plus = Service<Texts>().IsRightToLeft() ? "\u200E+" : "+";
    if (const int gain = Horsepower() - before.Horsepower()) return InWords(Concat(plus, gain), "unit_HP");
    if (const int gain = fuelTank - before.fuelTank) return InWords(Concat(plus, gain), "unit_L");
    if (const int gain = comfort - before.comfort) return InWords(Concat(plus, gain), "truck_comfort");
    return {};
}

}  // namespace game
