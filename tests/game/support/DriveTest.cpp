#include "tests/game/support/DriveTest.h"

#include "game/core/events/GamePlay.h"
#include "game/core/events/Spawn.h"
#include "game/core/events/UIGamePlay.h"
#include "game/gameplay/GameplayManager.h"
#include "game/sound/SoundManager.h"
#include "game/spawn/SpawnManager.h"

namespace game {

namespace Events = Vant::Events;

DriveTest::DriveTest() {
    AddBox({-5000, -2, -5000}, {5000, 0, 5000});
    Object& managers = Object::Create("Managers");
    managers.Add<SpawnManager>();
    managers.Add<GameplayManager>()._canTruckMove = true;
    managers.Add<SoundManager>().SceneLoadCompleted(VantSceneType::GameScene);
    managers.Add<CameraManager>().Init();
    Director().SceneLoadCompleted(VantSceneType::GameScene);
}

BoxCollider& DriveTest::AddBox(Vec3 low, Vec3 high) {
    BoxCollider& box = Object::Create("Box").Add<BoxCollider>();
    box.center = (low + high) / 2.0f;
    box.size = high - low;
    return box;
}

Shared<TruckPool> DriveTest::MakeTruck(size_t row, TruckDriver driver, Vec3 position) {
    Shared<TruckPool> truck;
    StartRoutine(AsRoutine([&]() -> Routine {
        truck = co_await SpawnTruck(std::string(content::TruckRows[row].id), position, Euler(0, 0, 0), driver);
    }));
    EXPECT_TRUE(engine.RunUntil([&] { return truck != nullptr; }));
    return truck;
}

MTC_CarControllerV3& DriveTest::Board(size_t row) {
    SpawnManager::Instance->ReleaseCurrentTruck();
    const Shared<TruckPool> truck = SpawnManager::Instance->currentTruckPool = MakeTruck(row);
    Events::Spawn::GameTruckSpawned.Raise(truck);
    Events::GamePlay::EnteredTruck.Raise();
    engine.RunSeconds(2);
    return *truck->MTC;
}

void DriveTest::Show(VantCameraType kind) {
    while (ActiveCameraType() != kind) Events::UIGamePlay::ChangeCamera.Raise();
    engine.RunSeconds(0.5);
}

}  // namespace game
