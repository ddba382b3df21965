#include "engine/assets/Preferences.h"
#include "engine/device/Device.h"
#include "engine/device/kits/KitScript.h"
#include "game/backend/caches/PF_Leaderboard.h"
#include "game/core/AssetPackManager.h"
#include "game/core/StartUpWait.h"
#include "game/core/events/PlayFab.h"
#include "game/core/events/Splash.h"
#include "game/core/events/UICommon.h"
#include "game/core/events/UIGamePlay.h"
#include "game/core/events/UIInitialize.h"
#include "game/core/events/UIMenu.h"
#include "game/core/events/VantScene.h"
#include "game/gameplay/GameplayManager.h"
#include "game/world/AppStateManager.h"
#include "game/world/MapLoadingManager.h"
#include "tests/game/support/RunningGame.h"

namespace game {
namespace {

using namespace Vant::Events;
using namespace testing;
using enum VantSceneType;
using server::Fault;

/// But for those of the cell.
std::vector<std::string> LoadedScenes() {
    std::vector<std::string> names;
    for (int i = 0; i < Service<Scenes>().Count(); ++i) names.push_back(Service<Scenes>().At(i)->Name());
    std::erase_if(names, [](const std::string& name) { return name.starts_with("Grid_"); });
    return names;
}

struct MaintenancePanel : Tracked {
    MaintenancePanel() {
        UIInitialize::ShowMaintenancePanel.Add(*this, [this](bool show) { isShown = show; });
    }
    bool isShown = false;
};

TEST(StartUp, TakesANewPlayerThroughItsStepsToTheMenu) {
    RunningGame game;
    game.PlayUntilMenu();

    std::vector<std::string> steps;
    for (const auto& step : Service<StartUpSteps>().steps) {
        if (!step.name.starts_with("stores") && step.name != "splash") steps.push_back(step.name);
    }
    EXPECT_THAT(steps, ElementsAre("map packs", "log-in", "title data", "version", "catalogue", "profile", "inventory",
                                   "profile creation", "missions", "statistics", "read-only data",
                                   "inventory, company and settings", "store", "managers"));
    EXPECT_THAT(LoadedScenes(), ElementsAre("Master", "MenuScene"));
    EXPECT_TRUE(GameManager::Instance->gameplayManager->IsInitialized());
    EXPECT_FALSE(GameManager::Instance->tutorialManager->IsInitialized());
    EXPECT_TRUE(Service<Device>().keepScreenOn);
}

TEST(StartUp, ShowsMaintenanceAfterAMinuteWithoutAnswerInAnyStage) {
    const std::pair<const char*, const char*> silentCalls[] = {
        {"LoginWithDevice", "log-in"},
        {"GetCatalog", "catalogue"},
        {"ProfileMissionGetFunction", "missions"},
        {"CompanyMissionGetFunction", "inventory, company and settings"},
    };
    for (const auto& [call, step] : silentCalls) {
        RunningGame game;
        MaintenancePanel panel;
        game.Become("starter");
        game.Break(call, Fault::Silence);
        game.Launch();
        game.engine.RunSeconds(59);
        EXPECT_FALSE(panel.isShown) << call;
        EXPECT_EQ(game.log.Count(Concat("still waiting for: ", step)), 1) << call;
        game.engine.RunSeconds(3);
        EXPECT_TRUE(panel.isShown) << call;
    }
}

TEST(StartUp, GoesOnAskingThroughAnOutageWithoutAWord) {
    RunningGame game;
    game.Become("starter");
    for (const char* call : {"LoginWithDevice", "GetEntityProfile", "GetTitleData", "GetCatalog", "GetStore",
                             "GetUserData", "GetReadOnlyData", "GetAdPlacements", "ProfileMissionGetFunction",
                             "CompanyMissionGetFunction", "GetLeaderboardAroundPlayer"})
        game.LoseEveryTry(call);
    game.Launch();
    ASSERT_TRUE(game.engine.RunUntil([&] { return game.IsIn(MenuScene); }, 120));
    game.engine.RunSeconds(10);
    EXPECT_THAT(game.heard, IsEmpty());
    EXPECT_THAT(GetPfLeaderboard().experienceLeaderboardAroundList, Not(IsEmpty())) << "rooms draw their bots from it";
}

TEST(StartUp, NeverTakesAPlayersHesitationForAnOutage) {
    RunningGame game;
    MaintenancePanel panel;
    game.Replace(
        "GetTitleData",
        R"(\"Android\",\"lastForceVersion\":{\"Major\":0,\"Minor\":0,\"SubMinor\":0},\"lastOptionalVersion\":{\"Major\":0)",
        R"(\"Android\",\"lastOptionalVersion\":{\"Major\":9)");
    game.Hear(UIInitialize::ShowAppVersionOptionalPanel, PlayFab::OnInitializedEconomy);
    game.Become("new");
    game.Launch();
    game.engine.RunSeconds(70);
    EXPECT_THAT(game.heard, ElementsAre("ShowAppVersionOptionalPanel"));
    UIInitialize::ContinueAppVersion.Raise();
    game.engine.RunSeconds(70);
    EXPECT_THAT(game.heard, ElementsAre("ShowAppVersionOptionalPanel", "OnInitializedEconomy"));
    EXPECT_FALSE(panel.isShown);
}

TEST(SceneSwitches, PutTheDriveIntoTheProfileBeforeItsSceneLoads) {
    RunningGame game;
    game.Become("starter");
    game.PlayUntilMenu();
    MissionType whenLoading = MissionType::None;
    VantScene::SceneLoadStarted.Add(*GameManager::Instance,
                                    [&] { whenLoading = GetPfProfile().profileGame->MissionType; });

    UIMenu::SelectQuickMission.Raise(GetPfProfile().profileQuickMission->quickMissionList.front());
    UIMenu::StartQuickMission.Raise();
    EXPECT_EQ(whenLoading, MissionType::QuickMission);
    ASSERT_TRUE(game.engine.RunUntil([&] { return game.IsIn(GameScene); }));
    EXPECT_THAT(LoadedScenes(), ElementsAre("Master", "GameScene"));
    const Scene* master = Service<Scenes>().At(0);

    game.calls.clear();
    UIGamePlay::BackMenuScene.Raise();
    EXPECT_THAT(game.calls, IsSupersetOf({"UpdateUserData GameProfile", "UpdateUserData TimeProfile"}));
    ASSERT_TRUE(game.engine.RunUntil([&] { return game.IsIn(MenuScene); }));
    EXPECT_THAT(LoadedScenes(), ElementsAre("Master", "MenuScene"));
    EXPECT_EQ(Service<Scenes>().At(0), master);

    game.Hear(UIMenu::ShowMainMenuFadePanel, UIMenu::ShowMainMenuPanel);
    VantScene::SceneGridCurrentActivated.Raise();
    EXPECT_THAT(game.heard, ElementsAre("ShowMainMenuFadePanel", "ShowMainMenuPanel"));
}

TEST(SceneSwitches, AContinuedMissionLosesNothing) {
    RunningGame game;
    game.Become("career");
    game.PlayUntilMenu();
    ProfileGame& drive = *GetPfProfile().profileGame;
    drive.TargetVillage = VillageType::Parma;
    drive.TrailerCompanyId = "DZM";
    drive.ProfileMissionStartType = ProfileMissionStartType::Normal;
    drive.TruckItemId = "";
    const std::string before = ToJson(drive);

    GameManager::Instance->ContinueMission();
    ASSERT_TRUE(game.engine.RunUntil([&] { return game.IsIn(GameScene); }));
    EXPECT_EQ(ToJson(drive), before);
    EXPECT_TRUE(GameplayManager::Instance->continueMission && MapLoadingManager::Instance->continueMission);

    UIGamePlay::MissionCompletedAccept.Raise(MissionType::CareerMission);
    ASSERT_TRUE(game.engine.RunUntil([&] { return game.IsIn(MenuScene); }));
    game.engine.RunFrames(2);
    EXPECT_FALSE(GameplayManager::Instance->continueMission || MapLoadingManager::Instance->continueMission);
}

TEST(SceneSwitches, ARestartComesBackToTheMenuWithTheSameManagers) {
    RunningGame game;
    game.PlayUntilMenu();
    const engine::Ref<GameManager> first = GameManager::Instance;
    const engine::Ref<Scene> menu = Service<Scenes>().Find("MenuScene");

    UIMenu::OnApplicationQuit.Raise();
    game.engine.RunSeconds(1);
    EXPECT_FALSE(menu);
    EXPECT_THAT(LoadedScenes(), ElementsAre("Master", "MenuScene"));
    EXPECT_TRUE(first && GameManager::Instance == first);
    EXPECT_THAT(game.calls, Not(Contains("LoginWithDevice")));
}

struct Packs : Test {
    Packs() {
        game.Hear(UIInitialize::ShowDownloadPanel, UIInitialize::CloseDownloadPanel);
        packs = Object::Create("Packs").Add<AssetPackManager>();
    }
    void Start(std::vector<KitRule> rules) {
        Service<KitScript>().rules = std::move(rules);
        packs->Init();
    }
    static long CallsOf(const std::string& call) { return std::ranges::count(Service<KitScript>().calls, call); }

    const KitRule notBuiltIn{"PackService.BuiltInComplete", KitAnswer::Failure};
    RunningGame game;
    engine::Ref<AssetPackManager> packs;
};

TEST_F(Packs, AFailedDownloadIsTriedAgainBehindThePanel) {
    Start({notBuiltIn, {.call = "PackService.Download", .answer = KitAnswer::Failure, .times = 1}});
    game.engine.RunSeconds(2.5);
    EXPECT_EQ(CallsOf("PackService.Download GridScenesEurope"), 1);
    EXPECT_EQ(packs->downloadedPackageList.size(), 2u);
    EXPECT_THAT(game.heard, IsEmpty());
    Splash::SplashAnimationCompleted.Raise();
    ASSERT_TRUE(game.engine.RunUntil([&] { return packs->IsInitialized(); }));
    EXPECT_THAT(game.heard, ElementsAre("ShowDownloadPanel", "CloseDownloadPanel"));
}

TEST_F(Packs, AnErrorIsNotCompletionAndAFinishedDownloadOpensNoPanel) {
    Start({notBuiltIn, {.call = "PackService.State", .answer = KitAnswer::Failure, .times = 4}});
    game.engine.RunSeconds(3.5);
    EXPECT_FALSE(packs->IsInitialized());
    ASSERT_TRUE(game.engine.RunUntil([&] { return packs->IsInitialized(); }));
    Splash::SplashAnimationCompleted.Raise();
    game.engine.RunFrames(3);
    EXPECT_THAT(game.heard, ElementsAre("CloseDownloadPanel"));
}

TEST_F(Packs, AStalledDownloadIsRestartedOnceAfterElevenStillSeconds) {
    Start({notBuiltIn, {.call = "PackService.Download", .answer = KitAnswer::Success, .delay = 29}});
    const auto report = [](int64_t bytes) {
        Service<Kits>().packs->reported.Raise({"GridScenesEurope", PackStatus::Downloading, 100, bytes});
    };
    report(1);
    game.engine.RunSeconds(11.5);
    report(2);
    game.engine.RunSeconds(11.3);
    EXPECT_EQ(CallsOf("PackService.Remove GridScenesEurope"), 0);
    game.engine.RunSeconds(1.5);
    EXPECT_EQ(CallsOf("PackService.Remove GridScenesEurope"), 1);
}

}  // namespace

}  // namespace game
