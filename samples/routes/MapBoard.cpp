#include "samples/routes/MapBoard.h"

#include "content/minimap/MapValues.h"
#include "content/tables/Layers.h"
#include "engine/assets/Template.h"
#include "game/cameras/MapCameraRange.h"
#include "game/world/BakedPlaces.h"

namespace samples {

using namespace game;
using content::world::PlacePoints;

MapBoard::MapBoard(Object& parent, Camera& mapCamera)
    : world(parent.AddChild("Map").Add<MapWorld>()),
      camera(mapCamera),
      line(InstantiateNow(content::minimap::RouteLineKey, {.parent = parent})->Add<LineRendererPositionChanger>()) {
    camera.layers = MaskOf(content::Layer::Map);
    camera.clear = Clear::Color;
    camera.shadows = camera.fog = false;
    camera.Owner().Add<MapCameraRange>();
    world._lineRenderer = line.currentLineRender;
    world.InstantiateAndLocateOtherCities();
}

Vec3 MapBoard::OnRouteMesh(std::string_view id, const std::string& list) {
    const auto place = std::ranges::find(BakedPlaces(), id, &PlacePoints::id);
    if (place == BakedPlaces().end()) throw InputError("there is no place called ", id);
    return MapLayout::ToRouteMesh({place->cellX, place->cellY}, place->lists.at(list).front().position);
}

void MapBoard::ShowRoute(std::span<const Vec3> corners) {
    line.PositionChangeGameplay(corners);
    const std::vector<Vec3>& points = line.currentLineRender->points;
    points.empty() ? world.HideRouteEnds() : world.ShowRouteEnds(points.front(), points.back());
}

void MapBoard::LookFrom(Vec3 eye, float heading) {
    camera.Owner().SetPose(eye, Euler(90, heading, 0));
    world.Zoom(camera);
}

}  // namespace samples
