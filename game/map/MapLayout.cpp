#include "game/map/MapLayout.h"

#include "content/minimap/MapValues.h"

namespace game {

using namespace content::minimap;

namespace {

constexpr float CellSize = 14000, RouteScale = 0.25f;
constexpr float RoadNameSize = 0.75f, HighestRoadName = 150;  // beside a city's; of the camera
constexpr float DashPerHeight = 0.03f;
constexpr float LockButtonsHeight = 250;  // from which they have their own size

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

Vec3 MapLayout::FromRouteMesh(glm::ivec2 cell, Vec3 corner) {
    return (corner - ToRouteMesh(cell, Vec3(0))) / RouteScale;
}

Vec3 MapLayout::AroundTheThirdCell(Vec3 corner) { return corner - ToRouteMesh({3, 3}, Vec3(0)); }

Vec3 MapLayout::RoutePosition(Vec3 corner) {
    const Vec3 point = AroundTheThirdCell(corner);
    return Vec3(point.x, 1, point.z) * mapper::multiplier + mapper::additionalPosition;
}

// Straight away from the first that is in the way, in small steps.
Vec3 MapLayout::ClearOf(std::span<const std::pair<Vec3, float>> discs, Vec3 home, float radius) {
    Vec3 place = home;
    const auto touches = [&](const auto& disc) { return InSphere(place, disc.first, disc.second + radius); };
    const auto first = std::ranges::find_if(discs, touches);
    if (first == discs.end() || radius <= 0) return home;
    const Vec3 away = home == first->first ? Axis::Right : Normalise(home - first->first);
    while (std::ranges::any_of(discs, touches)) place += away * radius / 8.f;
    return place;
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
            .specialRoadName = height < HighestRoadName ? _animationCurveCityName->Evaluate(height) * RoadNameSize : 0,
            .line = _curveLineRenderer->Evaluate(height),
            .dash = height * DashPerHeight,
            .lockButton = std::min(height / LockButtonsHeight, 2.f),
            .roadTiling = {900 / height, 1},
            .roadOffset = {-450 / height, 1},
            .overview = height >= 90};
}

}  // namespace game
