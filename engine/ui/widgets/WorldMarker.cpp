#include "engine/ui/widgets/WorldMarker.h"

#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"

namespace engine {

REGISTER_COMPONENT(WorldMarker);

WorldMarker::Place WorldMarker::PlaceFor(Vec3 viewport, Vec2 canvasSize, float margin) {
    const bool behind = viewport.z <= 0;
    // What lies behind the camera is projected to the opposite side.
    Vec2 position = (Vec2(viewport) - 0.5f) * canvasSize * (behind ? -1.0f : 1.0f);
    if (behind && glm::length(position) < 1) position = {0, -1};
    const Vec2 reach = glm::abs(position) / glm::max(canvasSize / 2.0f - margin, 1.0f);
    const float furthest = std::max(reach.x, reach.y);
    return behind || furthest > 1 ? Place{position / furthest, true} : Place{position, false};
}

void WorldMarker::FrameEnd() {
    static const StyleName offScreen = ":off-screen";
    const Camera* camera = Camera::Main();
    const Canvas* canvas = OwnElement().OwnCanvas();
    if (!camera || !canvas) return;

    const Vec3 viewport = camera->WorldToViewport(target ? target->Position() + point : point);
    Place place = PlaceFor(viewport, canvas->OwnElement().Size(), margin);
    if (const float lowest = bottomMargin - canvas->OwnElement().Size().y / 2; place.position.y < lowest)
        place = {{place.position.x, lowest}, true};
    Owner().SetLocalPosition({place.position, 0});
    OwnElement().Set(offScreen, place.atEdge);
    if (arrow) arrow->SetLocalEuler({0, 0, -Degrees(std::atan2(place.position.x, place.position.y))});
}

}  // namespace engine
