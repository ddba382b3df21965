#include "engine/render/Camera.h"
#include "game/reserved/Cameras.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(FreeCameras, TheOrbitTurnsByItselfOnlyIfItMay) {
    for (const float idleSeconds : {0.0f, 1.0f}) {
        TestEngine engine;
        Object& camera = Object::Create("Camera");
        camera.Add<CameraRotate>().rotateOnOff = idleSeconds;
        engine.RunFrames(45);
        EXPECT_EQ(camera.WorldEuler().y, 0);
        engine.RunFrames(600);
        EXPECT_EQ(camera.WorldEuler().y > 5, idleSeconds > 0);
        EXPECT_NEAR(glm::distance(camera.Position(), Vec3(0, 0, 5)), 5, 0.01);
    }
}

TEST(FreeCameras, ASignFacesOnlyANearCamera) {
    TestEngine engine;
    Object& camera = Object::Create("Camera").Add<Camera>().Owner();
    Object& sign = Object::Create("Sign").Add<LookAtCameraDistance>().Owner();
    for (const auto& [x, heading] : {std::pair(200, 0), {199, 90}}) {
        camera.SetPosition({x, 0, 0});
        engine.RunSeconds(4);
        EXPECT_NEAR(sign.WorldEuler().y, heading, 0.5);
    }
}

}  // namespace
}  // namespace game
