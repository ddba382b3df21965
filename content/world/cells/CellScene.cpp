#include "content/world/cells/CellScene.h"

#include <map>

#include "content/tables/Layers.h"
#include "content/world/cells/CellLandscape.h"
#include "content/world/models/Prop.h"
#include "content/world/plan/lots/Points.h"
#include "engine/physics/CollisionMesh.h"
#include "engine/render/Material.h"

namespace content::world {
namespace {

using engine::Concat;
using engine::TemplateObject;

TemplateObject& AddAt(TemplateObject& parent, std::string name, Spot spot) {
    return parent.AddChild(std::move(name), spot.position, engine::Euler(0, spot.yaw, 0));
}

TemplateObject& AddTrigger(TemplateObject& parent, std::string name, Spot spot, Vec3 size, const char* tag = nullptr) {
    TemplateObject& trigger = AddAt(parent, std::move(name), spot);
    trigger.layer = Layer::Zone;
    if (tag) trigger.tag = tag;
    trigger.Add("BoxCollider").Set("size", size).Set("isTrigger", true);
    return trigger;
}

TemplateObject& AddCopy(TemplateObject& parent, const std::string& key, Spot spot) {
    TemplateObject& copy = AddAt(parent, key, spot);
    copy.basedOn = key;
    return copy;
}

bool IsInside(Vec3 point) { return Outwards(OnMap(point)) < HalfCell; }

void AddLand(const Cell& cell, TemplateObject& root) {
    const CellIndex index = cell.country.cell;
    const std::vector<std::string> materials{PartKey(index, "ground"), "world/buildings", "world/plants"};
    root.AddChild("Landscape")
        .Add("Landscape")
        .SetKey<engine::LandscapeData>("data", PartKey(index, "landscape"))
        .SetKey<engine::LandscapeModels>("models", ModelsKey)
        .Set("materials", materials)
        .Set("covers", std::vector<std::string>(CoverKeys.begin(), CoverKeys.end()))
        .Set("barriers", std::vector<std::string>(BarrierKeys.begin(), BarrierKeys.end()));
    root.AddChild("Ground")
        .Add("TerrainCollider")
        .SetKey<engine::HeightField>("terrain", PartKey(index, "terrain"))
        .Set("material", "Terrain");
    for (const char* name : {"Asphalt", "Gravel", "Obstacles"}) {
        TemplateObject& solid = root.AddChild(name);
        solid.layer = name == std::string_view("Obstacles") ? Layer::Default : Layer::Way;
        solid.Add("MeshCollider").SetKey<engine::CollisionMesh>("mesh", PartKey(index, name)).Set("material", name);
    }
    // Its top lies just under the water, so a truck that drives into the sea comes back too.
    AddTrigger(root, "Floor", {{0, -51.5f, 0}}, {CellSize + 2000, 100, CellSize + 2000}, "FloorTrigger");
}

// An arriving truck is put at 6960 and must not touch one.
void AddEdges(const Cell& cell, TemplateObject& edges) {
    constexpr float Begin = 6984, Depth = 60;
    const std::pair<const char*, Vec2> sides[] = {
        {"right", {1, 0}}, {"left", {-1, 0}}, {"up", {0, 1}}, {"down", {0, -1}}};
    for (const Way& way : cell.roads.ways) {
        for (int i = 1; i < way.Count() && way.IsMain(); i++) {
            const Vec3 here = way.samples[i].position;
            if (IsInside(here) == IsInside(way.samples[i - 1].position)) continue;
            for (const auto& [name, out] : sides) {
                const Vec3 middle = here + AtHeight(out * (Begin + Depth / 2 - dot(OnMap(here), out)), 0);
                if (dot(OnMap(here), out) > HalfCell - 10)
                    AddTrigger(edges, name, {middle, YawOf(out)}, {200, 120, Depth}, "GridLoad");
            }
        }
    }
}

void AddPlaces(const Cell& cell, TemplateObject& root) {
    TemplateObject &volumes = root.AddChild("Places"), &garages = root.AddChild("Garages");
    for (PlacePoints& points : PointsOf(cell)) {
        const Place* place = cell.country.map.FindPlace(points.id);
        if (!place) continue;
        TemplateObject& volume = AddAt(volumes, points.kind + " " + points.id, {place->position});
        volume.layer = Layer::Zone;
        volume.Add("SphereCollider").Set("radius", place->radius + 150).Set("isTrigger", true);
        for (const PlacePoint& garage : points.lists["garagePoint"])
            AddAt(garages, points.id, {garage.position, garage.yaw});
    }
}

// Squares that are switched on while the player is near. Those without a road or an object are left out.
class Areas {
public:
    enum Kind { Big, Small, Tiny };

    explicit Areas(TemplateObject& root) : volumes(root.AddChild("Areas")), content(root.AddChild("Content")) {}

    // Makes the area around a point, and the larger ones that it lies in.
    std::string Open(Kind kind, Vec3 point) {
        struct Measures {
            const char* name;
            float square, volume, height;
        };
        constexpr Measures All[] = {
            {"big", 7000, 7000 + 2510, 4000}, {"small", 1750, 1750 + 650, 3000}, {"tiny", 875, 800, 400}};
        const Measures& measures = All[kind];
        if (kind != Big) Open(Kind(kind - 1), point);
        const Vec2 index = floor((Vec2(point.x, -point.z) + HalfCell) / measures.square);
        const std::string name = Concat(measures.name, ' ', int(index.y) + 1, ' ', int(index.x) + 1);
        if (groups.try_emplace(name, nullptr).second) {
            const Vec2 middle = (index + 0.5f) * measures.square - HalfCell;
            // The game sizes the tiny ones by their scale.
            AddTrigger(volumes, name, {{middle.x, point.y, -middle.y}}, Vec3(1)).scale =
                Vec3(measures.volume, measures.height, measures.volume);
        }
        return name;
    }

    TemplateObject* Put(Kind kind, const std::string& key, Spot spot) {
        if (!IsInside(spot.position)) return nullptr;
        const std::string area = Open(kind, spot.position);
        if (!groups[area]) groups[area] = &content.AddChild(area);
        TemplateObject& object = AddCopy(*groups[area], key, spot);
        object.tag = kind == Big ? "BigOBJ" : kind == Small ? "SmallOBJ" : "xSmallDetailOBJ";
        return &object;
    }

private:
    TemplateObject &volumes, &content;
    std::map<std::string, TemplateObject*> groups;
};

// Lights of one junction share its number; those of the through road begin green, the others red.
void AddTrafficLights(const Cell& cell, Areas& areas) {
    for (const Signal& signal : cell.signals) {
        const Way& way = cell.roads.ways[signal.way];
        const Sample sample = way.At(signal.along);
        const Spot mast{way.Beside(sample, signal.direction, 0.7f, 0.1f),
                        YawOf(-sample.ahead * float(signal.direction))};
        TemplateObject* light =
            areas.Put(Areas::Small, sample.highway > 0.5f ? "TrafficLightWide" : "TrafficLight", mast);
        if (!light) continue;
        light->name = Concat("TrafficLight ", signal.junction, signal.throughRoad ? " through" : " side");
        light->AddChild("greenTransform").active = signal.throughRoad;
        light->AddChild("redTransform").active = !signal.throughRoad;
    }
}

void AddLotObjects(const Lot& lot, Areas& areas) {
    const Plot& plot = lot.plot;
    const auto atGate = [&](float right) {
        return Spot{plot.ToCell({lot.gates[0] + right, plot.half.y - 3}), plot.Yaw()};
    };
    if (lot.kind == LotKind::Quay) {
        if (TemplateObject* ship = areas.Put(Areas::Big, "RoroShip", {plot.ToCell({50, plot.half.y}), plot.Yaw()}))
            ship->name = "RoroShip " + lot.place->id;
    } else if (lot.kind == LotKind::CargoYard && !lot.gates.empty()) {
        areas.Put(Areas::Small, "Barriers/cargoLoadBarrier", atGate(0));
    } else if (lot.kind == LotKind::Police && !lot.gates.empty()) {
        areas.Put(Areas::Small, "Barriers/policeDoor", atGate(0));
    } else if (lot.kind == LotKind::VillageYard) {
        for (float ahead : {20.f, 23.f})
            areas.Put(Areas::Tiny, "BreakableCrate", {plot.ToCell({45, ahead}), plot.Yaw() + ahead});
    }
}

void AddContent(const Cell& cell, TemplateObject& root) {
    Areas areas(root);
    for (const Way& way : cell.roads.ways) {
        for (int i = 0; i < way.Count() && way.IsMain(); i += 8)
            if (IsInside(way.samples[i].position)) areas.Open(Areas::Small, way.samples[i].position);
    }
    AddTrafficLights(cell, areas);
    for (const Lot& lot : cell.lots) AddLotObjects(lot, areas);
    for (const Spot& check : cell.speedChecks) areas.Put(Areas::Small, "SpeedCheck", check);
    for (const Crossing& crossing : cell.crossings)
        areas.Put(Areas::Small, "LevelCrossing", {crossing.road.position, YawOf(RightOf(crossing.road.ahead))});
}

// The game switches one night object in each physics step, so they are few and large.
void AddNightObjects(const Cell& cell, TemplateObject& night) {
    TemplateObject &beams = night.AddChild("Beams"), &halos = night.AddChild("gridRotateObj");
    beams.active = halos.active = false;
    const Vec3 head = PropNamed("floodlight").At(Detail::Near).lamps.front().position;
    for (const Thing& thing : cell.things) {
        if (thing.model != "floodlight" || !IsInside(thing.position)) continue;
        const Spot spot{thing.position + engine::Euler(0, thing.yaw, 0) * head, thing.yaw};
        AddCopy(beams, "FloodlightBeam", spot);
        AddCopy(halos, "FloodlightHalo", spot);
    }
}

// It leans with the road, or its patch of light would sink into a slope.
void AddStreetLight(const Cell& cell, const Thing& lamp, TemplateObject& lights) {
    const Vec2 below = OnMap(lamp.position) + Heading(lamp.yaw) * 4.f;
    const auto ground = [&](Vec2 point) {
        const auto road = cell.roads.Nearest(point, 6);
        return AtHeight(point, road && std::abs(road->height - lamp.position.y) < 2 ? road->height : lamp.position.y);
    };
    const Vec2 along = RightOf(Heading(lamp.yaw)) * 6.f;
    const float rise = ground(below + along).y - ground(below - along).y;
    AddCopy(lights, "StreetLight", {ground(below)}).rotation =
        engine::Euler(0, lamp.yaw, 0) * glm::angleAxis(std::atan2(rise, 2 * length(along)), Vec3(0, 0, 1));
}

// The first and the last station of the ice road each have a camp that is a scene of its own.
std::vector<const Lot*> Camps(const Cell& cell) {
    std::vector<const Lot*> camps;
    for (const Lot& lot : cell.lots)
        if (lot.kind == LotKind::Station && lot.place->id == "Frozen" && lot.place->cell == cell.country.cell)
            camps.push_back(&lot);
    if (!camps.empty()) camps = {camps.front(), camps.back()};
    return camps;
}

std::string PartSceneKey(const Cell& cell, size_t number) {
    return Concat("GridPart_", cell.country.cell.Name(), '_', number);
}

}  // namespace

std::string PartKey(CellIndex cell, std::string_view part) { return Concat(SceneKey(cell.Name()), '/', part); }

TemplateObject DescribeCellScene(const Cell& cell) {
    TemplateObject scene;
    TemplateObject& root = scene.AddChild(SceneKey(cell.country.cell.Name()));
    AddLand(cell, root);
    AddEdges(cell, root.AddChild("Edges"));
    AddPlaces(cell, root);
    AddContent(cell, root);
    AddNightObjects(cell, root.AddChild("gridNightObj"));
    TemplateObject& parts = root.AddChild("Parts");
    size_t number = 0;
    for (const Lot* camp : Camps(cell)) {
        const std::string key = PartSceneKey(cell, ++number);
        AddTrigger(parts, key, {camp->plot.ToCell({0, 0})}, {500, 200, 500}, "GridSceneEnter");
        AddTrigger(parts, key, {camp->plot.ToCell({0, 0})}, {120, 60, 120}, "GridSceneInside");
    }
    return scene;
}

TemplateObject DescribeDetailScene(const Cell& cell) {
    TemplateObject scene;
    TemplateObject& lights = scene.AddChild("StreetLights");
    for (const Thing& thing : cell.things) {
        if ((thing.model == "lamp" || thing.model == "banner lamp") && IsInside(thing.position))
            AddStreetLight(cell, thing, lights);
    }
    return scene;
}

std::vector<TemplateObject> DescribePartScenes(const Cell& cell) {
    std::vector<TemplateObject> scenes;
    for (const Lot* camp : Camps(cell)) {
        TemplateObject& scene = scenes.emplace_back();
        scene.name = PartSceneKey(cell, scenes.size());
        AddCopy(scene.AddChild(scene.name), "RoadWorks", {camp->plot.ToCell({-22, 17.5f}), camp->plot.Yaw()});
    }
    return scenes;
}

}  // namespace content::world
