#include "engine/device/Input.h"
#include "game/cameras/RotationCamera.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(RotationCamera, TheLookComesBackFromTheEdgeOfItsWindow) {
    TestEngine engine;
    Object& camera = Object::Create("Camera");
    camera.Add<rotationCamera>().MaxX = 10;
    Service<Input>().TouchDown({0, 0});
    engine.RunFrames();
    for (const auto& [y, pitch] : {std::pair(50, 5), {100, 10}, {300, 10}, {260, 6}}) {
        Service<Input>().TouchMove({0, y});
        engine.RunFrames();
        EXPECT_NEAR(camera.WorldEuler().x, pitch, 0.01) << y;
    }
}

}  // namespace
}  // namespace game
