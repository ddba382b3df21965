/*
 * Answers questions about title data. The upgrade methods gather six members into an array indexed
 * by UpgradeType, so the enum must run from 0 in the order engine, turbo, tire, gearbox,
 * suspension, fuel tank. Active picks the login calendar by its id.
 */
#include "records/catalogue/ContentRules.h"

#include <array>
#include <cmath>

#include "records/rules/UpgradeLevels.h"

namespace records {

float TruckUpgradeRule::Multiple(UpgradeType part) const {
    const std::array multiples{EngineUpgradeMultiple,  TurboUpgradeMultiple,      TireUpgradeMultiple,
                               GearboxUpgradeMultiple, SuspensionUpgradeMultiple, FuelTankUpgradeMultiple};
    // A value outside the six parts throws std::out_of_range.
    return multiples.at(static_cast<size_t>(part));
}

int TruckUpgradeRule::Upgraded(UpgradeType part, int figure, int level) const {
    const float multiple = Multiple(part);
    // The fraction is cut off: 100 at multiple 1.5 and level 3 is 337.5 and gives 337.
    return multiple > 0 ? static_cast<int>(std::pow(multiple, static_cast<float>(level)) * static_cast<float>(figure))
                        : figure;
}

int TruckUpgradeRule::MaxLevel(UpgradeType part) const {
    const std::array maxima{MaxUpgradeEngine,  MaxUpgradeTurbo,      MaxUpgradeTire,
                            MaxUpgradeGearbox, MaxUpgradeSuspension, MaxUpgradeFuelTank};
    return maxima.at(static_cast<size_t>(part));
}

const List<Shared<UpgradePrice>>& TruckUpgradeRule::Prices(UpgradeType part) const {
    // The array holds pointers, so the returned reference is to the member list and outlives this
    // call.
    const std::array lists{&UpgradeEngineList,  &UpgradeTurboList,      &UpgradeTireList,
                           &UpgradeGearboxList, &UpgradeSuspensionList, &UpgradeFuelTankList};
    return *lists.at(static_cast<size_t>(part));
}

Shared<DailyLogin> ContentDailyLogin::Active() const {
    return FirstWhere(dailyLoginList,
                      [&](const DailyLogin& calendar) { return calendar.dailyLoginId == activeDailyLoginId; });
}

}  // namespace records
