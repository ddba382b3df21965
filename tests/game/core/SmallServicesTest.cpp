#include "engine/assets/Preferences.h"
#include "game/backend/caches/TruckPerformance.h"
#include "game/core/NumberFloatManager.h"
#include "game/core/PrefManager.h"
#include "records/catalogue/Catalogue.h"
#include "records/rules/UpgradeLevels.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

struct Label : TextTarget {
    const std::string& ShownText() const override { return text; }
    void ShowText(std::string_view shown) override { text = shown; }
    std::string text;
};

struct Controller {
    float engineTorque = 0, finalDrive = 1.5f, maxspeed = 90, steerHelperLinearVelStrength = 0, gearShiftingDelay = 0;
};

TEST(TruckPerformance, EachUpgradeCompoundsOnTheModelAlone) {
    TestEngine engine;
    const EconomyTruckData model{.Torque = 1000, .Comfort = 10, .FuelTank = 400};
    const TruckUpgradeRule rule{
        .EngineUpgradeMultiple = 1.5f, .TurboUpgradeMultiple = 1.019f, .TireUpgradeMultiple = 2};
    TruckPerformance figures;
    figures.Compute(model,
                    {.EngineLevel = 2,
                     .TurboLevel = 1,
                     .TireLevel = 4,
                     .GearboxLevel = 4,
                     .SuspensionLevel = 3,
                     .FuelTankLevel = 2},
                    rule);

    Label power, tank, comfort;
    figures.UpdatePerformanceBars(power, tank, comfort);
    EXPECT_EQ(figures.engineLevelPlus, 1250);
    EXPECT_EQ(power.text + ", " + tank.text + ", " + comfort.text, "113 HP, 400 L, 160");

    Controller truck;
    figures.SetPerformanceValues(truck);
    EXPECT_EQ(truck.maxspeed, 125);
    EXPECT_FLOAT_EQ(truck.steerHelperLinearVelStrength, 0.7f);
    EXPECT_FLOAT_EQ(truck.gearShiftingDelay, 0.1f);

    figures.Compute(model, {}, rule);
    figures.SetPerformanceValues(truck);
    EXPECT_EQ(truck.engineTorque, 1500);
    EXPECT_FLOAT_EQ(truck.steerHelperLinearVelStrength, 0.1f);
}

TEST(Numbers, FollowTheDevicesCultureAndStayExact) {
    using namespace NumberFloatManager;
    TestEngine engine;
    const auto all = [] {
        return std::vector{NumberFix(499),        NumberFix(1500),          NumberWithComma(0),
                           NumberWithComma(0.5f), NumberWithComma(1234.5f), NumberWithComma(-16'777'217)};
    };
    EXPECT_THAT(all(), testing::ElementsAre("0K", "2K", "0", "0.5", "1,235", "-16,777,217"));
    Service<Texts>().numbers = Culture("de");
    EXPECT_THAT(all(), testing::ElementsAre("0K", "2K", "0", "0,5", "1.235", "-16.777.217"));
}

TEST(PrefManager, QualityIsHighAtFirstAndLowWhenMisspelt) {
    TestEngine engine;
    EXPECT_EQ(PrefManager::GetQualityType(), QualityType::High);
    EXPECT_EQ(Service<Preferences>().GetText("QualityType"), "High");
    PrefManager::SetQualityType(QualityType::Ultra);
    EXPECT_EQ(PrefManager::GetQualityType(), QualityType::Ultra);
    Service<Preferences>().SetText("QualityType", "ultra");
    EXPECT_EQ(PrefManager::GetQualityType(), QualityType::Low);
}

}  // namespace

}  // namespace game
