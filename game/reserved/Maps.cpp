#include "game/reserved/Maps.h"

#include "engine/device/Input.h"
#include "engine/render/Rendering.h"
#include "game/reserved/Basics.h"

namespace game {

REGISTER_COMPONENT(KMFinder);
REGISTER_COMPONENT(MapItemComponent);
REGISTER_COMPONENT(NavArrow);
REGISTER_COMPONENT(NavigationItem);
REGISTER_COMPONENT(TestMapZoom);
REGISTER_COMPONENT(TestMinimap);

void NavArrow::FrameEnd() {
    if (!carTransform || !target) return;
    Owner().SetPosition(carTransform->Position() + above);
    Owner().LookAt(target->Position());
}

void NavigationItem::Created() {
    if (_lineRenderer) ServiceLocator<NavigationService>::GetOrCreate().Subscribe(_lineRenderer->points);
}

void MapItemTracker::Subscribe(Object& item, Handle<Texture> picture) {
    UnSubscribe(item);
    StaticMapItems.emplace_back(item, std::move(picture));
}

void MapItemTracker::UnSubscribe(const Object& item) {
    std::erase_if(StaticMapItems, [&item](const auto& entry) { return !entry.first || entry.first.Get() == &item; });
}

void MapItemComponent::Created() { Subscribe(ServiceLocator<MapItemTracker>::GetOrCreate()); }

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
