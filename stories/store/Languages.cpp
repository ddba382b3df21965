// Wares, prizes and prices in longer words, and in another script.
#include "engine/assets/Texts.h"
#include "samples/screens/TrialLanguages.h"
#include "stories/Story.h"
#include "stories/hub/Hub.h"
#include "stories/store/Store.h"

namespace stories {
namespace {

Routine Visit(Robot& robot, Target door, Target exit, std::vector<Target> tabs = {}) {
    co_await robot.Tap(door);
    co_await robot.LookOver();
    for (const Target& tab : tabs) {
        co_await robot.Tap(tab);
        co_await robot.LookOver();
    }
    co_await robot.Tap(exit);
}

Routine ReadsEveryLanguage(Robot& robot) {
    co_await StandInHub(robot);
    OpenPageToFollow();
    co_await OpenShop(robot);
    co_await robot.Tap("ShopPanel/backButton");
    game::AddTrialLanguages();
    for (const std::string_view language : {game::TrialLanguages[0], game::TrialLanguages[2]}) {
        Service<Texts>().Select(language);
        co_await Visit(robot, "shopButton", "ShopPanel/backButton",
                       {"cashToggle", "bundleToggle", "boostToggle", "characterToggle"});
        co_await Visit(robot, "luckyWheelButton", "LuckyPanel/backButton");
        co_await Visit(robot, "watchEarnButton", "watchToEarnPanel/backButton");
        co_await Visit(robot, "dailyLoginButton", "DailyLoginPanel/backButton", {"week2Button", "week4Button"});
        co_await Visit(robot, "followUsButton", "FollowUsPanel/backButton");
        co_await Visit(robot, "vipBtn", "vipBackButton", {"rightButton"});
        co_await Visit(robot, "proPackButton", "ProPackPanel/backButton");
    }
}

STORY(ReadsEveryLanguage, "story-store-languages", "The store's screens in languages that are hard to lay out",
      .profile = "starter");

}  // namespace
}  // namespace stories
