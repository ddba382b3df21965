#include "game/map/MapTrials.h"

#include "engine/device/Input.h"
#include "engine/render/Rendering.h"

namespace game {

REGISTER_COMPONENT(TestMapZoom);
REGISTER_COMPONENT(TestMinimap);

void TestMapZoom::Frame() {
    for (const Touch& touch : Service<Input>().Touches()) {
        if (touch.phase != TouchPhase::Began || !canvas) continue;
        const Vec2 place = touch.position / Vec2(Rendering::ScreenSize()) * canvas->referenceSize;
        LOG_INFO("=> X :", place.x, " => Y :", place.y);
    }
}

void TestMinimap::Started() { multiplier = minimapCamera->orthographicSize / minimapWorldCamera->orthographicSize; }

void TestMinimap::Frame() {
    minimapCamera->Owner().SetPosition(Vec3(0));
    Object& world = minimapWorldCamera->Owner();
    world.SetPosition({rightforward, world.Position().y, -right});
}

void TestMinimap::zoom(float increment) {
    const float size = minimapCamera->orthographicSize =
        Clamp(minimapCamera->orthographicSize - increment, zoomOutMin, zoomOutMax);
    const float worldSize = Clamp(size - increment, zoomOutMin, zoomOutMax) / multiplier;
    minimapWorldCamera->orthographicSize = std::isfinite(worldSize) ? worldSize : 1;
}

}  // namespace game
