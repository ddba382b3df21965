// What a truck's upgrades make of its model's figures. They are worked out on demand and never saved.
#pragma once

#include "engine/assets/Texts.h"
#include "records/Record.h"

namespace records {
struct EconomyTruckData;
struct TruckUpgradeRule;
struct UpgradeLevels;
}  // namespace records

namespace game {

struct TruckPerformance {
    /// For an owned truck. An unknown one leaves all figures as they were.
    void GetPerformanceValues(std::string_view itemInstanceId);
    void Compute(const EconomyTruckData& model, const UpgradeLevels& levels, const TruckUpgradeRule& rule);

    /// Adds to the controller's top speed: for a truck that is used again, set that back to the model's first.
    void SetPerformanceValues(auto& controller) const {
        controller.engineTorque = static_cast<float>(torque) * controller.finalDrive;
        controller.maxspeed += speed;
        controller.steerHelperLinearVelStrength = Clamp(static_cast<float>(tireLevel + suspensionLevel) / 10, 0.1f, 1);
        controller.gearShiftingDelay = Clamp(0.5f / static_cast<float>(gearLevel + 1), 0, 0.5f);
    }

    void UpdatePerformanceBars(TextTarget& torqueText, TextTarget& fuelTankText, TextTarget& comfortText) const;
    /// By how much these figures grow, in their words: "+9 HP", "+3 Comfort". Empty if they stay as they are.
    std::string GainOver(const TruckPerformance& before) const;

    // What each upgrade adds, to the model's figure alone
    int engineLevelPlus = 0, turboLevelPlus = 0, gearboxLevelPlus = 0;  // torque
    int tireLevelPlus = 0, suspensionLevelPlus = 0;                     // comfort
    int fuelTankLevelPlus = 0;                                          // litres

    int tireLevel = 0, gearLevel = 0, suspensionLevel = 0;

    // The results. Screens that show a truck which is not owned write these themselves.
    int torque = 0, fuelTank = 0, comfort = 0;
    float speed = 0;  // km/h more than the model's top speed

private:
    int Horsepower() const;
};

}  // namespace game
