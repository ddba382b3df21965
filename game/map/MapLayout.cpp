#include "game/map/MapLayout.h"

#include "content/minimap/MapValues.h"

namespace game {

using namespace content::minimap;

namespace {

constexpr float CellSize = 14000, RouteScale = 0.25f;

Handle<CurveAsset> LoadCurve(std::string_view name) {
    return Service<Assets>().LoadNow<CurveAsset>(Concat("map/", name));
}

}  // namespace

Vec3 MapLayout::IconPosition(glm::ivec2 cell, Vec3 point) {
    const Vec3 total(panel::incrementMapForward + float(cell.y) * CellSize + point.x, 0,
                     panel::incrementMapRight - float(cell.x) * CellSize + point.z);
    return mapper::additionalPosition + total * mapper::multiplierForWorldCamera + Axis::Up * 0.01f +
           panel::additionalPositionObjects;
}

Vec3 MapLayout::LabelPosition(glm::ivec2 cell, Vec3 point) {
    return IconPosition(cell, point + Axis::Forward * 200.f) + Axis::Up * 0.02f + panel::zOffset;
}

Vec3 MapLayout::ToRouteMesh(glm::ivec2 cell, Vec3 point) {
    return (point + Vec3(cell.y - 5, 0, 4 - cell.x) * CellSize) * RouteScale;
}

Vec3 MapLayout::RoutePosition(Vec3 corner) {
    const Vec3 aroundTheThirdCell(corner.x + 2 * CellSize * RouteScale, 1, corner.z - CellSize * RouteScale);
    return aroundTheThirdCell * mapper::multiplier + mapper::additionalPosition;
}

MapZoom::MapZoom()
    : _animationCurve(LoadCurve("_animationCurve")),
      _animationCurvePlayer(LoadCurve("_animationCurvePlayer")),
      _animationCurveCityName(LoadCurve("_animationCurveCityName")),
      _animationCurveVillageCityName(LoadCurve("_animationCurveVillageCityName")),
      _curveLineRenderer(LoadCurve("_curveLineRenderer")) {}

MapScales MapZoom::At(float height) const {
    const float icon = _animationCurve->Evaluate(height) * panel::zoomMultiplier;
    return {.icon = icon,
            .station = 2 * icon,
            .player = 4 * _animationCurvePlayer->Evaluate(height) * panel::zoomMultiplier / 2.5f,
            .pathStart = 500 * icon / 1.5f,
            .pathFinish = 500 * icon / 2.5f,
            .cityName = _animationCurveCityName->Evaluate(height) * panel::zoomMultiplierCityName,
            .villageName = _animationCurveVillageCityName->Evaluate(height) * panel::zoomMultiplierVillageName,
            .line = _curveLineRenderer->Evaluate(height),
            .roadTiling = {900 / height, 1},
            .roadOffset = {-450 / height, 1},
            .overview = height >= 90};
}

void MapCameraRange::FrameEnd() {
    Camera& camera = *Owner().Get<Camera>();
    const float height = std::max(Owner().Position().y, 0.1f);
    camera.nearClip = height / 10;
    camera.farClip = 2 * height + 10;
}

}  // namespace game
