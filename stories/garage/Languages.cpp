// Trucks, parts and prices in longer words, and in other scripts.
#include "engine/assets/Texts.h"
#include "samples/screens/TrialLanguages.h"
#include "stories/Story.h"
#include "stories/garage/Garage.h"
#include "stories/hub/Hub.h"

namespace stories {
namespace {

using namespace game;

Routine ReadWorkshop(Robot& robot) {
    co_await robot.Tap("companyButton");
    co_await robot.See("MyTrucksPanel");
    co_await robot.LookOver();
    co_await robot.Tap("myTrucksUpgradeButton");
    co_await robot.LookOver();
    co_await robot.Tap("MyTrucksUpgradePanel/backButton");

    co_await robot.Tap("myTrucksCustomizeButton");
    const std::pair<const char*, std::vector<std::string>> categories[] = {
        {"paintButton", {"metallicPaintButton", "paint_17191c_metallic_004"}},
        {"rimButton", {"rim_front_line_002"}},
        {"accessoryButton", {}},
        {"accessoryButton", {"accessoryFanButton", "accessory_fan_001"}},
        {"barButton", {"bar_bull_000"}},
        {"bodyKitButton", {"body_kit_000"}},
        {"windowTintButton", {"window_tint_001"}},
        {"hornButton", {"horn_002"}},
        {"yellowLightButton", {}}};
    for (const auto& [category, taps] : categories) {
        co_await TryOn(robot, category, taps);
        co_await robot.LookOver();
    }
    co_await BackToCategories(robot);
    co_await robot.LookOver();
    co_await robot.Tap("MyTrucksCustomizePanel/backButton");
    while (!robot.Shows("changeLocationButton")) co_await robot.Tap("rightTruckButton");
    co_await robot.LookOver();
    co_await robot.Tap("companyOfficesToggle");
    co_await robot.Tap("companyBackButton");
    co_await StandInHub(robot);
}

Routine ReadShowroom(Robot& robot) {
    co_await robot.Tap("showroomButton");
    co_await robot.See("ShowroomPanel");
    co_await robot.Tap("truck_mercedes_axor_classic_009");
    co_await robot.See("dailyLoginField");
    co_await robot.Tap("truck_renault_premium_020");
    for (const char* question : {"truckBuyButton", "driverButton", "companyTruckBuyButton"}) {
        co_await robot.LookOver();
        co_await robot.Tap(question);
        co_await robot.LookOver();
        if (robot.Shows("cancelButton")) co_await robot.Tap("cancelButton");
    }
    co_await robot.Tap("ShowroomPanel/backButton");
    co_await StandInHub(robot);
}

Routine ReadsEveryLanguage(Robot& robot) {
    co_await OpenMyTrucks(robot);
    co_await robot.Tap("companyBackButton");
    co_await OpenShowroom(robot);
    co_await robot.Tap("ShowroomPanel/backButton");
    co_await StandInHub(robot);
    AddTrialLanguages();
    for (const std::string_view language : TrialLanguages) {
        Service<Texts>().Select(language);
        co_await ReadWorkshop(robot);
        co_await ReadShowroom(robot);
    }
}
STORY(ReadsEveryLanguage, "story-garage-languages", "Workshop and showroom in languages that are hard to lay out",
      .profile = "collector");

}  // namespace
}  // namespace stories
