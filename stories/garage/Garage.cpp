#include "stories/garage/Garage.h"

#include "content/fleet/Names.h"
#include "engine/render/Renderer.h"
#include "game/core/GameConst.h"
#include "game/spawn/SpawnManager.h"
#include "game/vehicle/records/TruckProperties.h"
#include "stories/hub/Hub.h"

namespace stories {

using namespace game;

namespace {

/// A first visit brings a few words, after some seconds.
Routine HearOutGreeting(Robot& robot) {
    constexpr float LongestWait = 9;
    for (const double end = Time::Now() + LongestWait; Time::Now() < end && !robot.Shows("dialogPanel/okButton");)
        co_await NextFrame();
    if (!robot.Shows("dialogPanel/okButton")) co_return;
    co_await robot.Tap("dialogPanel/okButton");
    co_await robot.Gone("dialogPanel");
}

}  // namespace

Routine OpenMyTrucks(Robot& robot) {
    co_await StandInHub(robot);
    co_await robot.Tap("companyButton");
    co_await HearOutGreeting(robot);
    co_await robot.See("MyTrucksPanel");
}

Routine OpenPartsShop(Robot& robot) {
    co_await OpenMyTrucks(robot);
    co_await robot.Tap("myTrucksCustomizeButton");
    co_await robot.See("categories");
}

Routine OpenShowroom(Robot& robot) {
    co_await StandInHub(robot);
    co_await robot.Tap("showroomButton");
    co_await HearOutGreeting(robot);
    co_await robot.See("ShowroomPanel");
}

Routine TryOn(Robot& robot, std::string categoryButton, std::vector<std::string> taps) {
    co_await BackToCategories(robot);
    co_await robot.Tap(categoryButton);
    for (const std::string& tap : taps) co_await robot.Tap(tap.ends_with("Button") ? tap : "contentParent/" + tap);
    co_await Seconds(0.2f);
}

Routine BackToCategories(Robot& robot) {
    co_await Seconds(0.3f);
    while (!robot.Shows("categories")) {
        co_await robot.Tap("MyTrucksCustomizePanel/backButton");
        co_await Seconds(0.3f);
    }
}

std::string LookOfTruck() {
    using namespace GameConst;
    const SpawnManager& spawner = *SpawnManager::Instance;
    const Material& body = *spawner.currentTruckPool->TruckProperties->bodyMaterial;
    const Handle<Texture> vinyl = body.GetTexture(SHADER_MAIN_TEXTURE_KEY);
    std::string look = Concat("paint ", body.GetColor(SHADER_MAIN_COLOR_KEY).ToHex(), " ",
                              body.GetFloat(SHADER_SMOOTHNESS_KEY), " ", body.GetFloat(SHADER_METALLIC_COLOR_KEY),
                              ", panes ", body.GetColor(SHADER_WINDOW_COLOR_KEY).ToHex(), ", vinyl ", vinyl.Key());
    for (const auto& [rims, material] : {std::pair(spawner.currentFrontLinePool, content::names::FrontRimMaterial),
                                         std::pair(spawner.currentBackLinePool, content::names::BackRimMaterial)})
        for (const Ref<Object>& rim : rims->TransformList)
            look +=
                Concat(", ", rims->ItemId, " ", FindMaterial(*rim, material)->GetColor(SHADER_MAIN_COLOR_KEY).ToHex());

    const auto add = [&](const auto&... parts) {
        ((look += parts->Root() && parts->Root()->IsActiveInHierarchy() ? ", " + parts->ItemId : ""), ...);
    };
    add(spawner.currentBarBullPool, spawner.currentBodyKitPool, spawner.currentYellowLightPool,
        spawner.currentAccessoryConsolePool, spawner.currentAccessoryWindowPool, spawner.currentAccessoryLeftWindowPool,
        spawner.currentAccessoryWindshieldPool, spawner.currentAccessoryFanPool, spawner.currentAccessoryEmojiPool);
    return look;
}

}  // namespace stories
