#include "game/world/TimeManager.h"

#include "game/backend/caches/PF_Profile.h"
#include "game/core/events/Time.h"
#include "game/core/events/VantScene.h"
#include "game/economy/PF_Content.h"

namespace game {

namespace VantScene = Vant::Events::VantScene;
using enum VantSceneType;

REGISTER_COMPONENT(TimeManager);

void TimeManager::Enabled() {
    Listen(VantScene::SceneLoadStarted, [this](VantSceneType scene, const SceneHandle&) { SceneLoadStarted(scene); });
    Listen<&TimeManager::SceneLoadCompleted>(VantScene::SceneLoadCompleted);
}

void TimeManager::AddSeconds(double seconds) {
    using Span = std::chrono::duration<double>;
    VantTimeData& record = *GetPfProfile().profileTime->vantTimeData;
    const DateTime before = record.ToDateTime();
    const Span due(unwrittenSeconds + seconds);
    record.SetDateTime(before + std::chrono::round<std::chrono::milliseconds>(due));
    unwrittenSeconds = Span(due - (record.ToDateTime() - before)).count();
}

void TimeManager::AutoSave() { Vant::Events::Time::AutoSaveTime.Raise(); }

void TimeManager::Physics() {
    if (currentVantSceneType != GameScene) return;
    const double dayLength = GetPfContent().contentTimeData->DayLengthInMinutes;
    if (dayLength > 0) AddSeconds(OneDayInMinutes / dayLength * Time::PhysicsStep);
}

void TimeManager::SceneLoadStarted(VantSceneType scene) {
    autoSaveRoutine.Stop();
    if (std::exchange(currentVantSceneType, None) == GameScene && scene == MenuScene) AutoSave();
}

void TimeManager::SceneLoadCompleted(VantSceneType scene) {
    currentVantSceneType = scene;
    if (scene == GameScene) Restart(autoSaveRoutine, SaveNowAndThen());
}

Routine TimeManager::SaveNowAndThen() {
    const auto interval = float(GetPfContent().contentGamePlay->AutoSaveTimeSec);
    AutoSave();
    while (interval > 0) {
        co_await RealSeconds(interval);
        AutoSave();
    }
}

}  // namespace game
