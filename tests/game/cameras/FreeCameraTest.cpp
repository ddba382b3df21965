/*
 * Runs camera components frame by frame in a new TestEngine and checks the transforms they leave.
 * Touches enter through the Input service and take effect once frames have run.
 */
#include "engine/device/Input.h"
#include "engine/render/Camera.h"
#include "game/cameras/FreeCameras.h"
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
        // Both sides are conditions: with 0 the heading must still not exceed 5 after 645 frames,
        // with 1 it must.
        EXPECT_EQ(camera.WorldEuler().y > 5, idleSeconds > 0);
        EXPECT_NEAR(glm::distance(camera.Position(), Vec3(0, 0, 5)), 5, 0.01);
    }
}

TEST(FreeCameras, TheLookComesBackFromTheEdgeOfItsWindow) {
    TestEngine engine;
    Object& camera = Object::Create("Camera");
    camera.Add<rotationCamera>().MaxX = 10;
    Service<Input>().TouchDown({0, 0});
    engine.RunFrames();
    // Ten units of drag make one degree. 300 would give 30 but stops at MaxX, and coming back 40
    // gives 6, so the overshoot is not stored.
    for (const auto& [y, pitch] : {std::pair(50, 5), {100, 10}, {300, 10}, {260, 6}}) {
        Service<Input>().TouchMove({0, y});
        engine.RunFrames();
        EXPECT_NEAR(camera.WorldEuler().x, pitch, 0.01) << y;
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
