#include "samples/routes/MapBoard.h"

#include "content/minimap/MapValues.h"
#include "content/tables/Layers.h"
#include "content/world/map/WorldMap.h"
#include "engine/assets/Template.h"
#include "engine/render/Material.h"
#include "engine/render/effects/WorldSprites.h"
#include "game/map/MapObjects.h"
#include "game/world/BakedPlaces.h"

namespace samples {

using namespace game;
using namespace content::minimap;
using content::world::PlacePoint;
using content::world::PlacePoints;

namespace {

Object& Make(std::string_view key, const Placement& placement) {
    Object* made = InstantiateNow(key, placement);
    if (!made) throw InputError(std::string(key), " has not been baked");
    return *made;
}

glm::ivec2 CellOf(const PlacePoints& place) { return {place.cellX, place.cellY}; }
Vec3 FirstStart(const PlacePoints& place) { return place.lists.at("truckSpawnPointList").front().position; }

}  // namespace

MapBoard::MapBoard(Object& parent, Camera& mapCamera)
    : root(parent),
      camera(mapCamera),
      land(Make(WorldKey, {.parent = parent})),
      line(*Make(RouteLineKey, {.parent = parent}).Get<LineRenderer>()),
      start(Put("pathStartObj", {}, &MapScales::pathStart)),
      finish(Put("pathFinishObj", {}, &MapScales::pathFinish)) {
    camera.layers = MaskOf(content::Layer::Map);
    camera.clear = Clear::Color;
    camera.shadows = camera.fog = false;
    camera.Owner().Add<MapCameraRange>();
    ShowRoute({});
    for (const Object* far : Make(OtherCitiesKey, {.parent = root}).Children())
        Make("map/otherCitiesName", {far->Position(), Euler(90, 0, 180), root}).GetInChildren<WorldText>()->text =
            far->name;
    for (const PlacePoints& place : BakedPlaces())
        if (place.kind != "other") AddLabel(place);
}

const PlacePoints& MapBoard::PlaceNamed(std::string_view id) {
    const auto found = std::ranges::find(BakedPlaces(), id, &PlacePoints::id);
    if (found == BakedPlaces().end()) throw InputError("there is no place called ", id);
    return *found;
}

Vec3 MapBoard::OnRouteMesh(std::string_view id, const std::string& list) {
    return MapLayout::ToRouteMesh(CellOf(PlaceNamed(id)), PlaceNamed(id).lists.at(list).front().position);
}

Object& MapBoard::Put(std::string_view name, Vec3 position, float MapScales::* scale) {
    Object& marker = Make(Concat("map/", name), {.position = position, .parent = root});
    if (scale) scaled.emplace_back(&marker, scale);
    return marker;
}

void MapBoard::AddLabel(const PlacePoints& place) {
    const Vec3 position = MapLayout::LabelPosition(CellOf(place), FirstStart(place));
    const bool isSpecial = place.kind == "special", isCity = place.lists.at("truckSpawnPointList").size() >= 8;
    Object& label = Put("cityName", position,
                        isSpecial ? nullptr
                        : isCity  ? &MapScales::cityName
                                  : &MapScales::villageName);
    const content::world::Place& row = *content::world::TheMap().FindPlace(place.id);
    label.GetInChildren<WorldText>()->text = row.ShownName();
    if (isCity) label.Get<CityName>()->cityType = CityType(row.number);
    if (isSpecial) Put(Concat("specialRoad", place.id, "Obj"), position + Vec3(0, 0, 5), &MapScales::icon);
}

void MapBoard::ShowServices() {
    constexpr std::pair<const char*, const char*> Icons[] = {
        {"characterPortSpawnPointList", "portObj"}, {"fuelSpawnPointList", "fuelObj"},
        {"restAreaSpawnPointList", "restObj"},      {"foodAreaSpawnPointList", "foodObj"},
        {"toiletAreaSpawnPointList", "toiletObj"},  {"washAreaList", "washObj"}};
    for (const PlacePoints& place : BakedPlaces())
        for (const auto& [list, icon] : Icons)
            if (place.kind != "other" && place.lists.contains(list))
                for (const PlacePoint& point : place.lists.at(list))
                    Put(icon, MapLayout::IconPosition(CellOf(place), point.position), &MapScales::icon);
}

void MapBoard::ShowStations(std::string_view office) {
    for (const PlacePoints& place : BakedPlaces())
        if (place.kind == "city")
            Put(place.id == office ? "stationObjActive" : "fastTravelObj",
                MapLayout::IconPosition(CellOf(place), FirstStart(place)) + Axis::Up * 0.02f, &MapScales::station);
}

void MapBoard::ShowRoute(std::span<const Vec3> corners) {
    line.points.clear();
    for (const Vec3& corner : corners) line.points.push_back(MapLayout::RoutePosition(corner));
    for (Object* marker : {&start, &finish}) marker->SetActive(!corners.empty());
    if (corners.empty()) return;
    start.SetPosition(line.points.front() + Axis::Up * 0.1f);
    finish.SetPosition(line.points.back() + Axis::Up * 0.1f);
}

void MapBoard::LookFrom(Vec3 eye, float heading) {
    const MapScales scales = zoom.At(eye.y);
    camera.Owner().SetPose(eye, Euler(90, heading, 0));
    for (const auto& [marker, scale] : scaled) {
        marker->SetLocalScale(Vec3(scales.*scale));
        marker->SetRotation(camera.Owner().Rotation());
    }
    line.widthMultiplier = scales.line;
    line.SetWidths(scales.line, scales.line);

    land.Find("Roads")->SetActive(scales.overview);
    land.Find("World_Map_001/MapReferenceParent")->SetActive(!scales.overview);
    Material& roads = *FindMaterial(land, "roadMaterial");
    roads.SetTextureScale("_MainTex", scales.roadTiling);
    roads.SetTextureOffset("_MainTex", scales.roadOffset);
}

}  // namespace samples
