#include "game/map/LineRendererPositionChanger.h"

#include "game/core/events/GamePlay.h"
#include "game/map/MapLayout.h"

namespace game {

void LineRendererPositionChanger::PositionChangeGameplay(std::span<const Vec3> corners) {
    constexpr Vec3 AboveTheLine{0, 0.1f, 0};
    std::vector<Vec3>& points = currentLineRender->points;
    points.resize(corners.size());
    std::ranges::transform(corners, points.begin(), MapLayout::RoutePosition);
    if (points.empty()) return;
    Vant::Events::GamePlay::LineRendererPathCompleted.Raise(points.front() + AboveTheLine,
                                                            points.back() + AboveTheLine);
}

}  // namespace game
