// The root of the game: it makes the managers, starts them in order, and switches between menu and drive. Scenes.cpp
// beside it says what each whole scene holds.
//
// The start-up waits for the map's packs, the backend (PlayFabManager), the splash and the store, initialises the other
// managers, and asks for the menu. The first-run screens work meanwhile and report through the flags that it waits on.
#pragma once

#include "game/backend/TruckPerformance.h"
#include "game/core/Manager.h"
#include "game/core/PayloadEnums.h"

namespace game {

class GameManager final : public Component, public TruckPerformance {
public:
    static inline InstanceRef<GameManager> Instance;

    /// For each log-in that begins: shows the maintenance panel if the catalogue isn't there a minute later.
    void MaintenanceCheck();
    /// For when the start-up has come to wait for the player instead of the backend.
    void EndMaintenanceChecks();
    void GameUpdateCheck();
    /// With its products, or with a failure.
    bool HasStoreAnswered() const { return iapManager->IsInitialized() || storeHasFailed; }
    bool HasStartedUp() const { return hasStartedUp; }

    /// Resumes the drive that is stored in the profile.
    void ContinueMission();

    void OpenShowroom();
    void CloseShowroom();
    /// Congratulates a player who has skipped the tutorial, a little later.
    void OpenSkippedDialog();

    // Each stands on a child object that is named like its class.
    Ref<Manager> playFabManager, mapLoadingManager, vantSceneManager, assetManager, spawnManager,
        spawnMultiplayerManager, aiManager, environmentManager, cameraManager, missionManager, navigationManager,
        photonManager, characterManager, gameplayManager, iapManager, accountManager, notificationManager,
        mediationManager, appTrackingManager, appVersionManager, localizationManager, achievementManager, timeManager,
        renderManager, rimRenderManager, soundManager, splashManager, uiManager, qualityManager, tutorialManager,
        reviewManager, redDotUIManager, prefManager, baseSceneManager, appStateManager, gridLoadManager,
        assetPackManager, connectionManager, analyticController, demoNotices;

    VantSceneType currentVantSceneType = VantSceneType::None;
    bool IsPfEconomyInitialized = false;
    Ref<Object> showroomObject;

private:
    void Created() override;
    void Enabled() override;
    void Started() override;

    void MakeManagers();
    Routine StartUp();
    void InitManagers();
    Routine WatchForMaintenance();
    void OnStoreFailed() { storeHasFailed = true; }

    void OnSceneLoadCompleted(VantSceneType scene) { currentVantSceneType = scene; }
    void OnSceneGridCurrentActivated();
    void OnDeleteAccount();
    void Restart();

    void GoToGameScene();
    void GoToMenuScene();
    void OnContinueMission();
    void DriveToMission();
    void OnFastTravel();
    void LeaveDrive();

    std::vector<RoutineHandle> watchdogs;
    bool storeHasFailed = false;
    bool hasStartedUp = false;
};

}  // namespace game
