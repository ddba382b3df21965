#include "samples/cells/visit/CellVisit.h"

#include <algorithm>
#include <queue>

#include "content/sky/Roadside.h"
#include "content/tables/Layers.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Rendering.h"
#include "engine/render/Sky.h"
#include "game/core/events/Time.h"
#include "game/spawn/SpawnedObjectType.h"
#include "game/world/FacilityKinds.h"
#include "game/world/cells/GridSpawnPoints.h"

namespace samples {

using namespace content::world;
namespace Clock = game::Vant::Events::Time;

namespace {

/// Rides with the main camera. The cell hears from it what it hears from truck and clock in a drive: which areas are
/// entered and left, and when night falls.
class Visitor final : public Component {
public:
    explicit Visitor(game::GridContent& cell) : cell(cell) {}

private:
    void Created() override {
        Owner().SetLayer(content::Layer::Zone);
        Owner().tag = "Player";  // level crossings wake for it
        Owner().Add<Body>().SetKinematic(true);
        Owner().Make<SphereCollider>([](SphereCollider& sphere) { sphere.isTrigger = true; });
    }

    void Enabled() override {
        Collider& sphere = *Owner().Get<Collider>();
        Listen<&Visitor::Enter>(sphere.onTriggerEnter);
        Listen<&Visitor::Leave>(sphere.onTriggerExit);
    }

    void Physics() override {
        if (const Camera* camera = Camera::Main()) Owner().SetPosition(camera->Owner().Position());

        // By the lamps rather than the hour, since a photograph may hold any light.
        const std::vector<Sky*>& skies = Service<Rendering>().Live<Sky>();
        const bool night = !skies.empty() && skies.back()->CurrentMood().night > 0.45f;
        if (!cell || cell->isNight == night) return;
        (night ? Clock::OnSunset : Clock::OnSunrise).Raise();
        LightBarriers(night);
    }

    void Enter(const OtherCollider& other) { Report(other, true); }
    void Leave(const OtherCollider& other) { Report(other, false); }
    static void Report(const OtherCollider& other, bool entered) {
        const auto* area = other.collider ? other.collider->Owner().Get<game::SpawnedObjectType>() : nullptr;
        if (area) area->Report(entered);
    }

    static void LightBarriers(bool night) {
        const auto roadside = Service<Assets>().LoadNow<content::Roadside>(content::Roadside::key);
        for (const std::string& key : roadside->barrierMat)
            Service<Assets>().LoadNow<Material>(key)->SetColor(
                Property::EmissionColor, night ? roadside->barrierEmissionColor : roadside->barrierNoEmissionColor);
    }

    Ref<game::GridContent> cell;
};

Vec3 OnGround(Vec3 point) {
    const auto hit = Raycast(point + Axis::Up * 1.5f, Axis::Down, 4, MaskOf(content::Layer::Way));
    return hit ? hit->point : point;
}

constexpr std::pair<const char*, const char*> OtherFacilities[] = {{"garagePoint", "Garage_LVL3"},
                                                                   {"fuelSpawnPointList", "FuelStationArea"},
                                                                   {"fuelPumpAreaList", "FuelPumpArea"},
                                                                   {"tutorialDropPointList", "DropArea"}};

}  // namespace

void LaneRoute::Add(Vec3 point) {
    along.push_back(points.empty() ? 0 : along.back() + glm::distance(points.back(), point));
    points.push_back(point);
}

Vec3 LaneRoute::PointAt(float metres) const {
    const auto onLine = [this](float at) {
        const size_t next =
            std::clamp<size_t>(std::ranges::upper_bound(along, at) - along.begin(), 1, along.size() - 1);
        return glm::mix(points[next - 1], points[next], (at - along[next - 1]) / (along[next] - along[next - 1]));
    };
    return (onLine(metres - 6) + onLine(metres) + onLine(metres + 6)) / 3.0f;  // rounds the corners
}

RoadPose LaneRoute::PoseAt(float metres, float length) const {
    const Vec3 front = OnGround(PointAt(metres));
    return {front, LookRotation(front - OnGround(PointAt(metres - length)))};
}

Routine CellVisit::Open(std::string cell) {
    if (cell == name) co_return;
    for (const SceneHandle& scene : std::exchange(scenes, {})) co_await Service<SceneLoader>().Unload(scene);
    Service<Assets>().MountDeliveredGroups();
    for (const std::string& key : {SceneKey(cell), DetailSceneKey(cell)})
        scenes.push_back(Service<SceneLoader>().Load(key, LoadMode::Additive));
    for (SceneHandle scene : scenes)
        if (!co_await scene) throw InputError(scene.Key(), " cannot be loaded");
    traffic = co_await Handle<TrafficPoints>(TrafficKey(cell));
    const Handle<WorldPoints> points = co_await Handle<WorldPoints>(PointsKey);
    if (!traffic || !points) throw InputError("the points of cell ", cell, " cannot be loaded");
    places.clear();
    std::ranges::copy_if(points->places, std::back_inserter(places),
                         [&](const PlacePoints& place) { return Concat(place.cellX, '.', place.cellY) == cell; });
    name = cell;
    Object::CreateIn(*scenes.front().Result(), "Visitor").Add<Visitor>(Grid());
    co_await NextPhysicsStep();  // rays see the ground from then on
}

Routine CellVisit::Settle() {
    for (int step = 0; step < 5; ++step) co_await NextPhysicsStep();
}

Routine CellVisit::Furnish() {
    Object& facilities = Object::CreateIn(*scenes.front().Result(), "Facilities");
    const auto build = [&](PlacePoints& place, const char* list, const char* key) -> Routine {
        for (const PlacePoint& point : place.lists[list])
            co_await Instantiate(key, point.position, Euler(0, point.yaw, 0), &facilities);
    };
    for (PlacePoints& place : places) {
        for (const auto& [list, key] : OtherFacilities) co_await build(place, list, key);
        for (const game::FacilityKind& kind : game::FacilityKinds) co_await build(place, kind.list, kind.area);
    }
}

game::GridSpawnPoints& CellVisit::Grid() const {
    return *scenes.front().Result()->Roots().front()->Get<game::GridSpawnPoints>();
}

bool CellVisit::IsInTown(const game::GridSpawnPoints& cell, Vec3 point) {
    return std::ranges::any_of(cell.cityColliders, [point](const Ref<game::CityCollider>& place) {
        return place->specialRoadType == game::SpecialRoadType::None &&
               InSphere(point, place->Owner().Position(), place->Owner().Get<SphereCollider>()->radius);
    });
}

const std::string& CellVisit::NearestPlace(Vec3 point) const {
    const auto away = [point](const PlacePoints& place) {
        return place.id.empty() ? Endless : glm::distance(place.lists.at("cargoEnter")[0].position, point);
    };
    return std::ranges::min_element(places, {}, away)->id;
}

RoadPose CellVisit::PointOf(std::string_view place, const std::string& list, size_t index) const {
    const PlacePoint& point = std::ranges::find(places, place, &PlacePoints::id)->lists.at(list).at(index);
    return {point.position, Euler(0, point.yaw, 0)};
}

int CellVisit::NearestPoint(Vec3 point) const {
    const auto away = [point](const TrafficPoint& other) {
        return other.name.ends_with("_0") ? glm::distance(other.position, point) : Endless;
    };
    return int(std::ranges::min_element(Traffic(), {}, away) - Traffic().begin());
}

// Where the goal cannot be reached inside this cell, the route leads as near to it as it can.
LaneRoute CellVisit::RouteBetween(Vec3 from, Vec3 to) const {
    const int start = NearestPoint(from);
    std::vector<int> cameFrom(Traffic().size(), -1);
    int best = start;
    for (std::queue<int> open({start}); !open.empty(); open.pop()) {
        const TrafficPoint& here = Traffic()[open.front()];
        if (glm::distance(here.position, to) < glm::distance(Traffic()[best].position, to) - 6) best = open.front();
        for (const int next : here.followers) {
            if (next == start || cameFrom[next] >= 0) continue;
            cameFrom[next] = open.front();
            open.push(next);
        }
    }
    std::vector<Vec3> backwards;
    for (int point = best; point >= 0; point = cameFrom[point]) backwards.push_back(Traffic()[point].position);
    LaneRoute route;
    route.Add(from);
    for (auto point = backwards.rbegin(); point != backwards.rend(); ++point) route.Add(*point);
    return route;
}

LaneRoute CellVisit::RouteFrom(Vec2 point, float heading, float metres) const {
    const auto misfit = [&](const TrafficPoint& other) {
        if (other.followers.empty() || !other.name.ends_with("_0")) return Endless;
        const Vec3 ahead = Normalise(Traffic()[other.followers[0]].position - other.position);
        return glm::distance(Vec2(other.position.x, other.position.z), point) +
               60 * (1 - glm::dot(ahead, Euler(0, heading, 0) * Axis::Forward));
    };
    const TrafficPoint* here = &*std::ranges::min_element(Traffic(), {}, misfit);
    LaneRoute route;
    for (route.Add(here->position); route.Length() < metres && !here->followers.empty(); route.Add(here->position))
        here = &Traffic()[here->followers[0]];
    return route;
}

LaneRoute CellVisit::LongDrive() const {
    const Vec3 start = PointOf(places.front().id, "truckSpawnPointList").position;
    const auto away = [start](const PlacePoints& place) {
        return place.id.empty() ? 0 : glm::distance(place.lists.at("cargoEnter")[0].position, start);
    };
    return RouteBetween(start, PointOf(std::ranges::max_element(places, {}, away)->id, "cargoEnter").position);
}

}  // namespace samples
