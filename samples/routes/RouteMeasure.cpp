// For the map's authors: a TestNavMesh measures the way between two cities, and the map shows it beside the distance
// that a job would name. Left and Right choose the start, Up and Down the goal.
#include "content/world/atlas/JobDistances.h"
#include "content/world/map/WorldMap.h"
#include "engine/assets/Template.h"
#include "engine/device/Input.h"
#include "engine/object/Session.h"
#include "records/rules/MapScale.h"
#include "samples/cells/Notice.h"
#include "samples/routes/MapBoard.h"
#include "samples/routes/TestNavMesh.h"

namespace samples {
namespace {

using namespace content::world;

class RouteMeasure final : public Playable {
    Routine Build() override {
        for (const Place& place : TheMap().places)
            if (place.kind == PlaceKind::City) cities.push_back(&place);
        std::ranges::sort(cities, {}, &Place::id);
        board.emplace(Owner(), Owner().AddChild("Camera").Add<Camera>());
        board->world.InstantiateMapObjects();
        notice = Notice::Load(Owner());
        co_await Instantiate(RouteGroundKey, Owner());
        measure = Owner().AddChild("Start").Add<game::TestNavMesh>();
        measure->SetTarget(Owner().AddChild("Goal"));
        co_await Measure("Madrid", "Budapest");
    }

    Routine Trials() override {
        for (const auto& [start, goal] : {std::pair("Bern", "Zurich"), {"London", "Paris"}, {"Moscow", "Cairo"}}) {
            co_await Measure(start, goal);
            constexpr int WithinTheYards = 3;
            Report(Concat(start, '-', goal), Kilometres(), "km");
            Judge(std::abs(Kilometres() - Job()) <= WithinTheYards,
                  Concat(start, " to ", goal, " is as long as its job"));
        }
    }

    Routine Tour() override {
        co_await Picture("route-measure");
        co_await Measure("Berlin", "Toronto");
        co_await Picture("route-measure-ferry");
    }

    void Frame() override {
        const Input& input = Service<Input>();
        const auto step = [&](size_t index, Key back, Key on) {
            return (index + cities.size() + input.WasPressed(on) - input.WasPressed(back)) % cities.size();
        };
        const size_t start = step(from, Key::Left, Key::Right), goal = step(to, Key::Down, Key::Up);
        if (Service<Session>().IsBuilt() && (start != from || goal != to))
            Restart(measuring, Measure(cities[start]->id, cities[goal]->id));
    }

    Routine Measure(std::string start, std::string goal) {
        from = size_t(std::ranges::find(cities, start, &Place::id) - cities.begin());
        to = size_t(std::ranges::find(cities, goal, &Place::id) - cities.begin());
        measure->Owner().SetPosition(MapBoard::OnRouteMesh(start, "truckSpawnPointList"));
        measure->target->SetPosition(MapBoard::OnRouteMesh(goal, "trailerDropPointList"));
        measure->path = {};
        Tell("...");
        co_await Until([this] { return !measure->path.corners.empty(); });

        Tell(Concat(Kilometres(), " KM on the mesh, ", Job() ? Concat(Job(), " KM in a job") : "no job"));
        board->ShowRoute(measure->path.corners);
        const Vec3 a = game::MapLayout::RoutePosition(measure->path.corners.front());
        const Vec3 b = game::MapLayout::RoutePosition(measure->path.corners.back());
        board->LookFrom((a + b) / 2.f + Axis::Up * (20 + glm::distance(a, b) * 1.4f));
    }

    int Kilometres() const { return records::ShownKilometres(measure->path.corners); }
    int Job() const { return jobs->Between(cities[from]->id, cities[to]->id); }

    void Tell(const std::string& result) {
        notice->Show(Concat(cities[from]->ShownName(), " to ", cities[to]->ShownName(), ": ", result),
                     "Left Right choose the start  ·  Up Down the goal");
    }

    Handle<JobDistances> jobs = Service<Assets>().LoadNow<JobDistances>(JobDistances::Key);
    std::vector<const Place*> cities;
    size_t from = 0, to = 0;
    std::optional<MapBoard> board;
    Ref<Notice> notice;
    Ref<game::TestNavMesh> measure;
    RoutineHandle measuring;
};

PLAYABLE(RouteMeasure, "route-measure", "Measures the way between any two cities on the route mesh");

}  // namespace
}  // namespace samples
