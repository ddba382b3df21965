#include "game/map/LineRendererPositionChanger.h"

#include "game/core/events/GamePlay.h"
#include "game/map/MapLayout.h"

namespace game {

void LineRendererPositionChanger::PositionChangeGameplay(std::span<const Vec3> corners) {
    constexpr Vec3 AboveTheLine{0, 0.1f, 0};
    constexpr float Sharp = -0.5f;  // a cosine
    constexpr float Aside = 1;      // 4 m
    std::vector<Vec3>& points = currentLineRender->points;
    points.clear();
    for (size_t i = 0; i < corners.size(); i++) {
        points.push_back(MapLayout::RoutePosition(corners[i]));
        if (i == 0 || i + 1 == corners.size()) continue;
        const Vec3 arriving = Normalise(corners[i] - corners[i - 1]), leaving = Normalise(corners[i + 1] - corners[i]);
        if (glm::dot(arriving, leaving) > Sharp) continue;
        // With a single corner where it turns back, the band would dwindle to a hair towards it.
        const Vec3 right = glm::cross(Axis::Up, arriving);
        const float side = std::copysign(Aside, glm::dot(right, leaving));
        points.push_back(MapLayout::RoutePosition(corners[i] + right * side));
    }
    if (points.empty()) return;
    Vant::Events::GamePlay::LineRendererPathCompleted.Raise(points.front() + AboveTheLine,
                                                            points.back() + AboveTheLine);
}

}  // namespace game
