// A baked truck on a plain, with the cameras and sounds of a drive but no backend.
#pragma once

#include "engine/sound/Mixer.h"
#include "game/cameras/CameraManager.h"
#include "game/vehicle/assembly/Assembly.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/vehicle/records/TruckProperties.h"
#include "tests/support/TestEngine.h"

namespace game {

class DriveTest : public testing::Test {
protected:
    DriveTest();

    /// Nobody is told of it.
    Shared<TruckPool> MakeTruck(size_t row = 0, TruckDriver driver = TruckDriver::Player, Vec3 position = {});
    /// A new truck for the player, who gets in; it ends when the fades have.
    MTC_CarControllerV3& Board(size_t row = 0);
    /// Presses the camera button until it is that view.
    void Show(VantCameraType kind);
    static BoxCollider& AddBox(Vec3 low, Vec3 high);

    static CameraManager& Director() { return *CameraManager::Instance; }
    static Object& Eye() { return Director().mainCamera->Owner(); }
    static SilentDevice& Speakers() { return *Service<Mixer>().Silent(); }

    TestEngine engine;
};

}  // namespace game
