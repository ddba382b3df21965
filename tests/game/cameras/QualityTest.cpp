/*
 * Checks how a chosen quality becomes the one in force. The first test sets platform and memory by
 * hand and compares the manager, the renderer and the stored preference. The second plays a
 * running game to its menu, then follows a choice to the camera's far plane and a scene load to
 * the shadow distance.
 */
#include "engine/device/Device.h"
#include "engine/render/Rendering.h"
#include "game/backend/caches/PF_Settings.h"
#include "game/cameras/CameraManager.h"
#include "game/cameras/QualityManager.h"
#include "game/core/PrefManager.h"
#include "game/core/events/UIMenu.h"
#include "game/core/events/VantScene.h"
#include "tests/game/support/RunningGame.h"

namespace game {
namespace {

using enum QualityType;

TEST(Quality, IsTheChoiceAsFarAsTheDeviceAllows) {
    const struct {
        Platform platform;
        int megabytes;
        QualityType chosen, given, atFirst;
    } cases[] = {
        {Platform::Android, 4499, Ultra, Normal, Normal}, {Platform::Android, 4500, Ultra, High, Normal},
        {Platform::Android, 9099, High, Normal, Normal},  {Platform::Android, 9100, Ultra, Ultra, High},
        {Platform::Android, 9100, Low, Normal, High},     {Platform::Apple, 6000, High, High, Normal},
        {Platform::Apple, 12000, Ultra, Ultra, Ultra},    {Platform::Linux, 2000, Ultra, Ultra, Ultra},
    };
    // Between 4500 and 9099 MB the Android rows drop the choice by one step rather than capping
    // it: Ultra gives High, High gives Normal.
    for (const auto& each : cases) {
        SCOPED_TRACE(Concat(each.megabytes, " MB, ", NameOf(each.chosen)));
        TestEngine engine;
        Service<Device>().platform = each.platform;
        Service<Device>().memoryMegabytes = each.megabytes;
        Object::Create("Quality").Add<QualityManager>().SetQuality(each.chosen);
        EXPECT_EQ(QualityManager::GetQuality(), each.given);
        EXPECT_EQ(Service<Rendering>().QualityIndex(), int(each.given));
        const float fullScale = QualityLevels[int(each.given)].renderScale;
        // Low is given as Normal, so only the render scale, below that level's own, tells the two
        // apart.
        EXPECT_EQ(Service<Rendering>().Quality().renderScale < fullScale, each.chosen == Low);
        // The preference keeps the choice, not the result: Ultra at 4499 MB stays Ultra though
        // Normal is given. Low is stored as Normal.
        EXPECT_EQ(PrefManager::GetQualityType(), std::max(each.chosen, Normal));
        EXPECT_EQ(QualityManager::GetDefaultQuality(), each.atFirst);
    }
}

TEST(Quality, ComesFromTheAccountAndReachesShadowsAndCamera) {
    RunningGame game;
    game.Become("career");
    game.PlayUntilMenu();
    // Held by reference, so the later checks read the current distance.
    const float& shadowDistance = Service<Rendering>().surroundings.shadowDistance;
    EXPECT_EQ(QualityManager::GetQuality(), GetPfSettings().displaySettings->generalSettings->QualitySettings);
    EXPECT_EQ(QualityManager::GetQuality(), QualityManager::GetDefaultQuality()) << "nothing was ever chosen";
    EXPECT_EQ(shadowDistance, 35);

    // As a settings panel that answers by choosing again.
    Vant::Events::UIMenu::SaveSettingsPanel.Add(*QualityManager::Instance,
                                                [] { QualityManager::Instance->SetQuality(High); });
    // The handler above calls SetQuality again during the save event, so this must not recurse
    // without end.
    QualityManager::Instance->SetQuality(High);
    game.engine.RunFrames();
    EXPECT_EQ(CameraManager::Instance->mainCamera->farClip, 750);

    // Moves the distance off its level's value, so the last check passes only if the scene load
    // restores it.
    QualityManager::SetShadowDistance(25);
    Vant::Events::VantScene::SceneLoadCompleted.Raise(VantSceneType::GameScene);
    EXPECT_EQ(shadowDistance, QualityLevels[2].shadowDistance);
}

}  // namespace
}  // namespace game
